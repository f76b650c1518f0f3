#include "Engine/Graphics/MemoryTarget.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Blend.h"
#include "Engine/Graphics/PixelRow.h"

namespace Engine {

namespace {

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
    if (seen.IsEmpty()) return;
    const bool hides = raster.IsOpaque() && tint.IsPlain();
    for (int line = seen.top; line < seen.bottom; ++line) {
        const Raster::Extent extent = raster.Seen(line - y);
        const int left = std::max(seen.left, extent.from + x), right = std::min(seen.right, extent.to + x);
        if (left >= right) continue;
        const uint32_t* from = raster.Row(line - y) + left - x;
        if (hides) std::copy_n(from, right - left, Row(line) + left);
        else DrawRow(Row(line) + left, from, right - left, tint);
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

    for (int y = firstRow; y <= lastRow; ++y) {
        // Where the middles of the row's pixels lie in the raster: start + x * step, and for which x that is inside.
        const Vec2 start = back.Apply({0.5f, static_cast<float>(y) + 0.5f});
        const Vec2 step{back.a, back.c};
        Span span{static_cast<float>(_clip.left), static_cast<float>(_clip.right - 1)};
        float left = low.x, right = high.x;
        if (step.y == 0) {
            // Scaled but not turned: what is clear on both sides of the two rows mixed here is left out.
            const int upper = std::clamp(static_cast<int>(std::floor(start.y - 0.5f)), -1, raster.Height() - 1);
            const Raster::Extent a = raster.Seen(upper), b = raster.Seen(upper + 1);
            left = std::max(left, static_cast<float>(std::min(a.from, b.from)) - 0.5f);
            right = std::min(right, static_cast<float>(std::max(a.to, b.to)) + 0.5f);
            if (left >= right) continue;
        }
        span.Limit(start.x, step.x, left, right);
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

        const int count = last - first + 1;
        _sampled.resize(std::max(_sampled.size(), size_t(count)));
        SampleRow(_sampled.data(), count, pixels, stride, {u, v}, {du, dv});
        DrawRow(Row(y) + first, _sampled.data(), count, tint);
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
