#pragma once

#include <cstdint>

namespace Engine {

// Arithmetic on whole pixels 0xAARRGGBB with premultiplied alpha. Two of the four channels are computed at once, in 16
// bits each. Factors go from 0 to 256.
constexpr uint32_t kTwoParts = 0x00ff00ff;

constexpr uint32_t Premultiplied(uint32_t pixel) {
    const uint32_t alpha = pixel >> 24;
    const auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
    return alpha == 255 ? pixel : alpha << 24 | part(16) | part(8) | part(0);
}

constexpr uint32_t Times(uint32_t pixel, uint32_t factor) {
    return ((pixel & kTwoParts) * factor >> 8 & kTwoParts) | ((pixel >> 8 & kTwoParts) * factor & ~kTwoParts);
}

constexpr uint32_t Over(uint32_t pixel, uint32_t below) { return pixel + Times(below, 256 - (pixel >> 24)); }

// So much of the way from one pixel to another.
constexpr uint32_t Between(uint32_t a, uint32_t b, uint32_t way) {
    return (((a & kTwoParts) * (256 - way) + (b & kTwoParts) * way) >> 8 & kTwoParts) |
           (((a >> 8 & kTwoParts) * (256 - way) + (b >> 8 & kTwoParts) * way) & ~kTwoParts);
}

}  // namespace Engine
