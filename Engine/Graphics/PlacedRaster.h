#pragma once

#include <cstdint>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {

struct Tint;

// A part of a raster on its way into memory. The placement leads from its pixels to those that are drawn into.
struct PlacedRaster {
    const Raster* raster;
    PixelRect part;
    Affine place;
    Color color;

    // The rows that it may touch; `to` is the first one below.
    struct Rows {
        int from, to;
    };
    Rows Touched() const;
    // Whether nothing below it can be seen within that area.
    bool Hides(const PixelRect& area) const;
    void DrawInto(uint32_t* pixels, int stride, const PixelRect& clip) const;

  private:
    bool IsStraight() const;
    void DrawStraight(uint32_t* pixels, int stride, const PixelRect& clip, const Tint& tint) const;
    void DrawMapped(uint32_t* pixels, int stride, const PixelRect& clip, const Tint& tint) const;
};

}  // namespace Engine
