#include "Engine/Graphics/PlacedRaster.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "Engine/Core/Numbers.h"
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

// Neither turned nor scaled, and right on the pixels.
bool PlacedRaster::IsStraight() const {
    return place.a == 1 && place.b == 0 && place.c == 0 && place.d == 1 && place.x == std::floor(place.x) &&
           place.y == std::floor(place.y);
}

PlacedRaster::Rows PlacedRaster::Touched() const {
    // Half a pixel more on every side fades out into the clear edge.
    const auto [top, bottom] =
        Heights(place, {part.left - 0.5f, part.top - 0.5f}, {part.right + 0.5f, part.bottom + 0.5f});
    return {RoundTo<int>(std::ceil(top - 0.5f)), RoundTo<int>(std::floor(bottom + 0.5f))};
}

bool PlacedRaster::Hides(const PixelRect& area) const {
    if (!raster->IsOpaque() || !IsStraight() || !Tint(color).IsPlain()) return false;
    const int x = RoundTo<int>(place.x), y = RoundTo<int>(place.y);
    return area.Shared({part.left + x, part.top + y, part.right + x, part.bottom + y}) == area;
}

void PlacedRaster::DrawInto(uint32_t* pixels, int stride, const PixelRect& clip) const {
    const Tint tint(color);
    if (tint.a == 0) return;
    if (IsStraight()) DrawStraight(pixels, stride, clip, tint);
    else DrawMapped(pixels, stride, clip, tint);
}

void PlacedRaster::DrawStraight(uint32_t* pixels, int stride, const PixelRect& clip, const Tint& tint) const {
    const int x = RoundTo<int>(place.x), y = RoundTo<int>(place.y);
    const PixelRect seen = PixelRect{part.left + x, part.top + y, part.right + x, part.bottom + y}.Shared(clip);
    const bool hides = raster->IsOpaque() && tint.IsPlain();
    for (int line = seen.top; line < seen.bottom; ++line) {
        const Raster::Extent extent = raster->Seen(line - y);
        const int left = std::max(seen.left, extent.from + x), right = std::min(seen.right, extent.to + x);
        if (left >= right) continue;
        uint32_t* to = pixels + ptrdiff_t{line} * stride + left;
        const uint32_t* from = raster->Row(line - y) + left - x;
        if (hides) std::copy_n(from, right - left, to);
        else DrawRow(to, from, right - left, tint);
    }
}

void PlacedRaster::DrawMapped(uint32_t* pixels, int stride, const PixelRect& clip, const Tint& tint) const {
    if (part.IsEmpty() || place.a * place.d == place.b * place.c) return;
    const Vec2 low{part.left - 0.5f, part.top - 0.5f}, high{part.right + 0.5f, part.bottom + 0.5f};
    const Rows touched = Touched();
    const Affine back = place.Inverse();
    constexpr float kLongestStep = 4096;  // else nothing would be left to see
    if (std::max({std::abs(back.a), std::abs(back.b), std::abs(back.c), std::abs(back.d)}) > kLongestStep) return;
    thread_local std::vector<uint32_t> sampled;  // one row

    for (int y = std::max(touched.from, clip.top); y < std::min(touched.to, clip.bottom); ++y) {
        // Where the middles of the row's pixels lie in the raster: start + x * step, and for which x that is inside.
        const Vec2 start = back.Apply({0.5f, static_cast<float>(y) + 0.5f});
        const Vec2 step{back.a, back.c};
        Span span{static_cast<float>(clip.left), static_cast<float>(clip.right - 1)};
        float left = low.x, right = high.x;
        if (step.y == 0) {
            // Scaled but not turned: what is clear on both sides of the two rows mixed here is left out.
            const int upper = std::clamp(static_cast<int>(std::floor(start.y - 0.5f)), -1, raster->Height() - 1);
            const Raster::Extent a = raster->Seen(upper), b = raster->Seen(upper + 1);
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
            return u < 0 || v < 0 || u >> 16 > raster->Width() || v >> 16 > raster->Height();
        };
        // Rounding may lead a hair too far at either end.
        for (; first <= last && outside(u, v); u += du, v += dv) ++first;
        while (first <= last && outside(u + du * (last - first), v + dv * (last - first))) --last;
        if (first > last) continue;

        const int count = last - first + 1;
        sampled.resize(std::max(sampled.size(), size_t(count)));
        SampleRow(sampled.data(), count, raster->Row(-1) - 1, raster->Stride(), {u, v}, {du, dv});
        DrawRow(pixels + ptrdiff_t{y} * stride + first, sampled.data(), count, tint);
    }
}

}  // namespace Engine
