#include "Engine/Graphics/Raster.h"

#include <algorithm>

#include "Engine/Graphics/Blend.h"

namespace Engine {

PixelRect PixelRect::Shared(const PixelRect& other) const {
    return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
            std::min(bottom, other.bottom)};
}

Raster::Raster(int width, int height)
    : _width(width), _height(height), _pixels(size_t(width + 2) * size_t(height + 2)) {}

Raster::Raster(const Pixels& pixels) : Raster(pixels.Width(), pixels.Height()) {
    const uint32_t* from = pixels.Rows().data();
    for (int y = 0; y < _height; ++y, from += _width) std::transform(from, from + _width, Begin(y), Premultiplied);
    FindExtents();
}

void Raster::FindExtents() {
    _opaque = true;
    _seen.assign(size_t(_height + 2), {_width, 0});
    for (int y = 0; y < _height; ++y) {
        const uint32_t *row = Row(y), *end = row + _width;
        const auto isSeen = [](uint32_t pixel) { return pixel != 0; };
        const uint32_t* first = std::find_if(row, end, isSeen);
        if (first != end) {
            while (!isSeen(end[-1])) --end;
            _seen[size_t(y + 1)] = {static_cast<int>(first - row), static_cast<int>(end - row)};
        }
        _opaque = _opaque && std::all_of(row, row + _width, [](uint32_t pixel) { return pixel >> 24 == 255; });
    }
}

}  // namespace Engine
