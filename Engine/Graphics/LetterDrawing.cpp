#include "Engine/Graphics/LetterDrawing.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Blend.h"
#include "Engine/Graphics/Glyph.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {
namespace {

// How much of each pixel is covered, up to 256.
struct Coverage {
    int width = 0, height = 0;
    std::vector<float> pixels;

    void Clear(int newWidth, int newHeight) {
        width = newWidth, height = newHeight;
        pixels.assign(size_t(width) * height, 0);
    }
};

// Where the pixels of a row or column lie in the picture of a glyph: at start + pixel * step.
struct Axis {
    float start, step;

    // The pixels from `first` up to `last` that lie within a picture of that size.
    std::pair<int, int> Within(int size, float first, float last, int count) const {
        first = std::max({first, 0.0f, -start / step});
        last = std::min(last, (static_cast<float>(size) - 1.01f - start) / step);
        return {RoundTo<int>(std::ceil(first)), std::min(RoundTo<int>(std::floor(last)) + 1, count)};
    }
};

float Boldness(const Letter& letter) { return letter.bold ? letter.glyph->boldness * letter.size : 0; }

// Draws one letter at a time into two pictures: itself and, with an outline, itself grown by that.
class LetterPen {
  public:
    LetterPen(const Rect& area, int width, int height, float outline)
        : _area(area),
          _pixel{area.width / static_cast<float>(width), area.height / static_cast<float>(height)},
          _outline(outline) {
        inner.Clear(width, height);
        if (outline > 0) outer.Clear(width, height);
    }

    // Kept from one text to the next, so that their memory is.
    static inline thread_local Coverage inner, outer;

    void Add(const Letter& letter) {
        const Glyph& glyph = *letter.glyph;
        if (glyph.distances.empty()) return;
        // From the middle of our top left pixel to that of the glyph's.
        const float scale = Glyph::kResolution / letter.size;
        const Vec2 corner = letter.place + glyph.corner * letter.size;
        const Axis across{(_area.x + _pixel.x / 2 - corner.x) * scale - 0.5f, _pixel.x * scale};
        const Axis down{(corner.y - _area.Max().y + _pixel.y / 2) * scale - 0.5f, _pixel.y * scale};
        // What is smaller than a pixel cannot be seen.
        if (!(across.step < Glyph::kResolution && down.step < Glyph::kResolution)) return;

        const Rect seen = AreaOf(letter, _outline);
        const auto [left, right] = across.Within(glyph.width, (seen.x - _area.x) / _pixel.x - 1,
                                                 (seen.Max().x - _area.x) / _pixel.x, inner.width);
        const auto [top, bottom] = down.Within(glyph.height, (_area.Max().y - seen.Max().y) / _pixel.y - 1,
                                               (_area.Max().y - seen.y) / _pixel.y, inner.height);
        if (left >= right) return;

        // Half a pixel inside the edge a pixel is covered whole, half a pixel outside it is free.
        const float pixel = std::sqrt(across.step * down.step), slope = 256 / pixel / Glyph::kFine;
        const float edge = 128 + Boldness(letter) * scale / pixel * 256;
        _row.resize(right - left);
        for (int y = top; y < bottom; ++y) {
            Sample(glyph, across, left, down.start + static_cast<float>(y) * down.step, slope);
            Cover(inner, left, y, edge);
            if (_outline > 0) Cover(outer, left, y, edge + _outline * scale / pixel * 256);
        }
    }

  private:
    // Fills the row with distances from row `v` of the glyph, times the slope.
    void Sample(const Glyph& glyph, Axis across, int left, float v, float slope) {
        const int16_t* upper = &glyph.distances[static_cast<size_t>(v) * glyph.width];
        const int16_t* lower = upper + glyph.width;
        const float below = (v - std::floor(v)) * slope, above = slope - below;
        _mixed.resize(glyph.width);
        float* __restrict mixed = _mixed.data();
        for (int i = 0; i < glyph.width; ++i) {
            mixed[i] = static_cast<float>(upper[i]) * above + static_cast<float>(lower[i]) * below;
        }
        // Steps are counted in 1/65536 of a pixel.
        int u = static_cast<int>((across.start + static_cast<float>(left) * across.step) * 65536);
        const int step = static_cast<int>(across.step * 65536);
        for (float& distance : _row) {
            const float* at = mixed + (u >> 16);
            distance = at[0] + (at[1] - at[0]) * static_cast<float>(u & 65535) * (1.0f / 65536);
            u += step;
        }
    }

    static void Cover(Coverage& coverage, int left, int y, float edge) {
        float* __restrict to = &coverage.pixels[size_t(y) * coverage.width + left];
        const float* __restrict from = _row.data();
        const size_t count = _row.size();
        for (size_t x = 0; x < count; ++x) {
            const float covered = from[x] + edge < 256 ? from[x] + edge : 256;
            to[x] = covered > to[x] ? covered : to[x];
        }
    }

    const Rect _area;
    const Vec2 _pixel;  // its size
    const float _outline;
    static inline thread_local std::vector<float> _mixed, _row;
};

}  // namespace

Rect AreaOf(const Letter& letter, float outline) {
    const Glyph& glyph = *letter.glyph;
    const float pixel = letter.size / Glyph::kResolution;
    // The glyph's picture goes on for kReach around the character itself. Soft edges need a little more room.
    const float less = std::max(0.0f, Glyph::kReach * pixel - Boldness(letter) - outline - letter.size * 0.03f);
    const Vec2 corner = letter.place + glyph.corner * letter.size;
    const Vec2 size = Vec2{static_cast<float>(glyph.width), static_cast<float>(glyph.height)} * pixel;
    return {corner.x + less, corner.y - size.y + less, size.x - 2 * less, size.y - 2 * less};
}

std::unique_ptr<Raster> DrawLetters(std::span<const Letter> letters, const Rect& area, int width, int height,
                                    float outline, Color outlineColor) {
    return std::make_unique<Raster>(width, height, [=](uint32_t* raster, int stride) {
        thread_local std::vector<uint32_t> pixels;
        pixels.assign(size_t(width) * height, 0);
        const auto blend = [](const Coverage& coverage, Color color, auto&& mix) {
            const uint32_t full = Premultiplied(Pixels::Pack(color));
            uint32_t* __restrict to = pixels.data();
            const float* __restrict from = coverage.pixels.data();
            const size_t count = pixels.size();
            for (size_t i = 0; i < count; ++i) to[i] = mix(Times(full, static_cast<uint32_t>(int(from[i]))), to[i]);
        };
        LetterPen pen(area, width, height, outline);
        for (size_t i = 0; i < letters.size(); ++i) {
            pen.Add(letters[i]);
            // Letters of one colour are painted together.
            const bool isLast = i + 1 == letters.size();
            if (!isLast && letters[i + 1].color == letters[i].color) continue;
            blend(pen.inner, letters[i].color, [](uint32_t letter, uint32_t below) { return Over(letter, below); });
            if (!isLast) pen.inner.Clear(width, height);
        }
        if (outline > 0) {
            blend(pen.outer, outlineColor, [](uint32_t edge, uint32_t above) { return Over(above, edge); });
        }
        for (int y = 0; y < height; ++y) std::copy_n(&pixels[size_t(y) * width], width, raster + ptrdiff_t{y} * stride);
    });
}

}  // namespace Engine
