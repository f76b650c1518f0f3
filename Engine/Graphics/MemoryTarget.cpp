#include "Engine/Graphics/MemoryTarget.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Blend.h"

namespace Engine {

// Factors for each part of a pixel, where 256 leaves it as it is.
struct MemoryTarget::Tint {
    explicit Tint(Color color) {
        static constexpr float kBrightest = 16;
        const auto factor = [](float part) { return RoundTo<uint32_t>(std::clamp(part, 0.0f, kBrightest) * 256); };
        a = factor(std::min(color.a, 1.0f));
        r = factor(color.r * color.a);
        g = factor(color.g * color.a);
        b = factor(color.b * color.a);
    }
    bool IsPlain() const { return r == a && g == a && b == a; }

    uint32_t a, r, g, b;
};

namespace {

// No part gets brighter than white.
inline uint32_t Tinted(uint32_t pixel, const auto& tint) {
    const uint32_t alpha = (pixel >> 24) * tint.a >> 8;
    const auto part = [&](int shift, uint32_t factor) {
        return std::min((pixel >> shift & 255) * factor >> 8, alpha) << shift;
    };
    return alpha << 24 | part(16, tint.r) | part(8, tint.g) | part(0, tint.b);
}

// How high and how low the box between two corners reaches once it is placed.
std::pair<float, float> Heights(const Affine& place, Vec2 low, Vec2 high) {
    float top = INFINITY, bottom = -INFINITY;
    for (const Vec2 corner : {low, high, Vec2{low.x, high.y}, Vec2{high.x, low.y}}) {
        const float y = place.Apply(corner).y;
        top = std::min(top, y);
        bottom = std::max(bottom, y);
    }
    return {top, bottom};
}

// A stretch of a row of pixels.
struct Span {
    // Keeps each x for which begin + x * perPixel lies between the two ends.
    void Limit(float begin, float perPixel, float lowest, float highest) {
        if (std::abs(perPixel) < 1e-6f) {
            if (begin < lowest || begin >= highest) to = from - 1;
            return;
        }
        const float a = (lowest - begin) / perPixel, b = (highest - begin) / perPixel;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    }

    float from, to;
};

}  // namespace

MemoryTarget::MemoryTarget(int width, int height)
    : Target(width, height), _pixels(size_t(width) * size_t(height)), _clip(Area()) {}

void MemoryTarget::SetClip(const PixelRect& clip) { _clip = clip.Shared(Area()); }

void MemoryTarget::Clear(Color color) { std::ranges::fill(_pixels, Premultiplied(Pixels::Pack(color))); }

void MemoryTarget::Fill(const PixelRect& area, Color color) {
    const uint32_t pixel = Premultiplied(Pixels::Pack(color));
    const PixelRect seen = area.Shared(_clip);
    if (seen.IsEmpty() || pixel == 0) return;
    const uint32_t rest = 256 - (pixel >> 24);
    for (int y = seen.top; y < seen.bottom; ++y) {
        uint32_t* row = Row(y);
        if (pixel >> 24 == 255) std::fill(row + seen.left, row + seen.right, pixel);
        else
            for (int x = seen.left; x < seen.right; ++x) row[x] = pixel + Times(row[x], rest);
    }
}

void MemoryTarget::Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) {
    const Tint tint(color);
    if (tint.a == 0) return;
    const bool straight = place.a == 1 && place.b == 0 && place.c == 0 && place.d == 1 &&
                          place.x == std::floor(place.x) && place.y == std::floor(place.y);
    if (straight) DrawStraight(raster, part, RoundTo<int>(place.x), RoundTo<int>(place.y), tint);
    else DrawMapped(raster, part, place, tint);
}

void MemoryTarget::DrawStraight(const Raster& raster, const PixelRect& part, int x, int y, const Tint& tint) {
    const PixelRect seen = PixelRect{part.left + x, part.top + y, part.right + x, part.bottom + y}.Shared(_clip);
    const int count = seen.Width();
    if (seen.IsEmpty()) return;
    for (int line = seen.top; line < seen.bottom; ++line) {
        uint32_t* __restrict to = Row(line) + seen.left;
        const uint32_t* __restrict from = raster.Row(line - y) + seen.left - x;
        if (!tint.IsPlain()) {
            for (int i = 0; i < count; ++i) {
                if (from[i]) to[i] = Over(Tinted(from[i], tint), to[i]);
            }
        } else if (tint.a < 256) {
            for (int i = 0; i < count; ++i) to[i] = Over(Times(from[i], tint.a), to[i]);
        } else if (raster.IsOpaque()) {
            std::copy_n(from, count, to);
        } else {
            for (int i = 0; i < count; ++i) to[i] = Over(from[i], to[i]);
        }
    }
}

void MemoryTarget::DrawMapped(const Raster& raster, const PixelRect& part, const Affine& place, const Tint& tint) {
    if (part.IsEmpty() || place.a * place.d == place.b * place.c) return;
    // The corners tell which rows are touched. Half a pixel more on every side fades out into the clear edge.
    const Vec2 low{part.left - 0.5f, part.top - 0.5f}, high{part.right + 0.5f, part.bottom + 0.5f};
    const auto [top, bottom] = Heights(place, low, high);
    const int firstRow = std::max(RoundTo<int>(std::ceil(top - 0.5f)), _clip.top);
    const int lastRow = std::min(RoundTo<int>(std::floor(bottom - 0.5f)), _clip.bottom - 1);
    const Affine back = place.Inverse();
    constexpr float kLongestStep = 4096;  // else nothing would be left to see
    if (std::max({std::abs(back.a), std::abs(back.b), std::abs(back.c), std::abs(back.d)}) > kLongestStep) return;
    const uint32_t* pixels = raster.Row(-1) - 1;
    const int stride = raster.Stride();
    const bool plain = tint.IsPlain();

    for (int y = firstRow; y <= lastRow; ++y) {
        // Where the middles of the row's pixels lie in the raster: start + x * step, and for which x that is inside.
        const Vec2 start = back.Apply({0.5f, static_cast<float>(y) + 0.5f});
        const Vec2 step{back.a, back.c};
        Span span{static_cast<float>(_clip.left), static_cast<float>(_clip.right - 1)};
        span.Limit(start.x, step.x, low.x, high.x);
        span.Limit(start.y, step.y, low.y, high.y);
        int first = static_cast<int>(std::ceil(span.from)), last = static_cast<int>(std::floor(span.to));

        // From here in 1/65536 of a pixel, counted from the middle of the clear pixel before the first one.
        const auto fixed = [](float value) { return static_cast<int32_t>(std::floor(value * 65536)); };
        const int32_t du = fixed(step.x), dv = fixed(step.y);
        int32_t u = fixed(start.x + 0.5f + step.x * static_cast<float>(first));
        int32_t v = fixed(start.y + 0.5f + step.y * static_cast<float>(first));
        const auto outside = [&](int32_t u, int32_t v) {
            return u < 0 || v < 0 || u >> 16 > raster.Width() || v >> 16 > raster.Height();
        };
        // Rounding may lead a hair too far at either end.
        for (; first <= last && outside(u, v); u += du, v += dv) ++first;
        while (first <= last && outside(u + du * (last - first), v + dv * (last - first))) --last;
        if (first > last) continue;

        uint32_t* row = Row(y);
        const auto put = [&](int x, uint64_t pixel) {
            if (!plain) pixel = Spread(Tinted(Joined(pixel), tint));
            else if (tint.a < 256) pixel = pixel * tint.a >> 8 & kFourParts;
            const uint64_t rest = 256 - (pixel >> 48);
            if (rest > 1) pixel += Spread(row[x]) * rest >> 8 & kFourParts;
            row[x] = Joined(pixel);
        };
        if (dv == 0) {
            // Scaled but not turned: the two rows are mixed once, and then their neighbours.
            const uint32_t* at = pixels + (v >> 16) * stride;
            const uint32_t below = v >> 8 & 255;
            _mixed.resize(stride);
            for (int i = 0; i < stride; ++i) _mixed[i] = Between(at[i], at[i + stride], below);
            for (int x = first; x <= last; ++x, u += du) {
                const uint32_t *two = &_mixed[u >> 16], right = u >> 8 & 255;
                if (two[0] | two[1])
                    put(x, (Spread(two[0]) * (256 - right) + Spread(two[1]) * right) >> 8 & kFourParts);
            }
            continue;
        }
        for (int x = first; x <= last; ++x, u += du, v += dv) {
            const uint32_t* at = pixels + (v >> 16) * stride + (u >> 16);
            if (!(at[0] | at[1] | at[stride] | at[stride + 1])) continue;
            // The shares of the four pixels around the place; together 256.
            const uint32_t right = u >> 8 & 255, below = v >> 8 & 255, both = right * below >> 8;
            const uint64_t sum = Spread(at[0]) * (256 - right - below + both) + Spread(at[1]) * (right - both) +
                                 Spread(at[stride]) * (below - both) + Spread(at[stride + 1]) * both;
            put(x, sum >> 8 & kFourParts);
        }
    }
}

Pixels MemoryTarget::Read() const {
    Pixels pixels(_width, _height);
    pixels.Rows() = _pixels;
    for (uint32_t& pixel : pixels.Rows()) {
        const uint32_t alpha = pixel >> 24;
        if (alpha == 0 || alpha == 255) continue;
        const auto part = [&](int shift) { return std::min((pixel >> shift & 255) * 255 / alpha, 255u) << shift; };
        pixel = alpha << 24 | part(16) | part(8) | part(0);
    }
    return pixels;
}

}  // namespace Engine
