/*
 * Fills a raster once and then measures it. Prepare runs the stored drawing, and FindExtents scans
 * the finished pixels for opacity and for the visible part of each row. A raster made from Pixels
 * is prepared by its constructor, one made from a drawing when Prepare is first called.
 */
#include "Engine/Graphics/Raster.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <utility>

#include "Engine/Graphics/Blend.h"

namespace Engine {

PixelRect PixelRect::Shared(const PixelRect& other) const {
    return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
            std::min(bottom, other.bottom)};
}

uint64_t Raster::NewId() {
    static uint64_t made = 0;
    return ++made;
}

Raster::Raster(const Pixels& pixels)
    : Raster(pixels.Width(), pixels.Height(), [&](uint32_t* to, int stride) {
          const uint32_t* from = pixels.Rows().data();
          for (int y = 0; y < pixels.Height(); ++y, from += pixels.Width(), to += stride) {
              std::transform(from, from + pixels.Width(), to, Premultiplied);
          }
      }) {
    // Must happen here, as the drawing refers to the caller's pixels.
    Prepare();
}

void Raster::Prepare() const {
    std::call_once(_prepared, [this] {
        _pixels.resize(Bytes() / sizeof(uint32_t));
        // Starts past the border's top row and left pixel: with a width of 4 the stride is 6 and
        // the first pixel is number 7.
        std::exchange(_draw, {})(&_pixels[size_t(Stride()) + 1], Stride());
        FindExtents();
    });
}

void Raster::FindExtents() const {
    uint32_t all = ~0u;
    // Clear rows keep {width, 0}, and so do the border rows.
    _seen.assign(size_t(_height + 2), {_width, 0});
    for (int y = 0; y < _height; ++y) {
        const uint32_t *row = Row(y), *end = row + _width;
        all = std::accumulate(row, end, all, std::bit_and{});
        const auto isSeen = [](uint32_t pixel) { return pixel != 0; };
        const uint32_t* first = std::find_if(row, end, isSeen);
        if (first == end) continue;
        while (!isSeen(end[-1])) --end;
        _seen[size_t(y + 1)] = {static_cast<int>(first - row), static_cast<int>(end - row)};
    }
    // The top byte is still 255 only if no pixel cleared a bit of its alpha.
    _opaque = all >> 24 == 255;
}

}  // namespace Engine
