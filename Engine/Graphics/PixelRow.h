#pragma once

#include <cstdint>

#include "Engine/Core/Geometry.h"

// Operations on whole rows of pixels, where drawing without a graphics card spends its time. They compute like Blend.h,
// but four pixels at a time (SIMD). The results are the same on every processor.
namespace Engine {

// What each part of a pixel is multiplied with, where 256 leaves it as it is.
struct Tint {
    explicit Tint(Color color);
    bool IsPlain() const { return a == 256 && r == 256 && g == 256 && b == 256; }

    uint32_t a, r, g, b;
};

// Draws the row over the one that is there. No part gets brighter than white.
void DrawRow(uint32_t* to, const uint32_t* from, int count, const Tint& tint);

// A place in a picture, or a way through it, in 1/65536 of a pixel.
struct FinePoint {
    int32_t x, y;
};

// Samples a row of a scaled or turned picture with bilinear filtering; the place moves by the step for each pixel.
void SampleRow(uint32_t* to, int count, const uint32_t* picture, int stride, FinePoint place, FinePoint step);

}  // namespace Engine
