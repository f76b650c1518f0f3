#include "Engine/Graphics/Raster.h"

#include <algorithm>

#include "Engine/Graphics/MemoryTarget.h"

namespace Engine {

PixelRect PixelRect::Shared(const PixelRect& other) const {
    return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
            std::min(bottom, other.bottom)};
}

uint32_t Premultiplied(uint32_t pixel) {
    const uint32_t alpha = pixel >> 24;
    if (alpha == 255) return pixel;
    const auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
    return alpha << 24 | part(16) | part(8) | part(0);
}

Raster::Raster(int width, int height)
    : _width(width), _height(height), _pixels(size_t(width + 2) * size_t(height + 2)) {}

Raster::Raster(const Pixels& pixels) : Raster(pixels.Width(), pixels.Height()) {
    const uint32_t* from = pixels.Rows().data();
    for (int y = 0; y < _height; ++y, from += _width) std::transform(from, from + _width, Begin(y), Premultiplied);
    _opaque = std::ranges::all_of(pixels.Rows(), [](uint32_t pixel) { return pixel >> 24 == 255; });
}

Raster::Raster(int width, int height, Color color) : Raster(Pixels(width, height, color)) {}

Raster::Raster(int width, int height, const std::function<void(Target&)>& draw) : Raster(width, height) {
    MemoryTarget target(width, height, Begin(0), Stride());
    draw(target);
    _opaque = true;
    for (int y = 0; y < _height && _opaque; ++y) {
        _opaque = std::all_of(Row(y), Row(y) + _width, [](uint32_t pixel) { return pixel >> 24 == 255; });
    }
}

}  // namespace Engine
