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
    FindOpaque();
}

void Raster::FindOpaque() {
    _opaque = true;
    for (int y = 0; y < _height && _opaque; ++y) {
        _opaque = std::all_of(Row(y), Row(y) + _width, [](uint32_t pixel) { return pixel >> 24 == 255; });
    }
}

}  // namespace Engine
