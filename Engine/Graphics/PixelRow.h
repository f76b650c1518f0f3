#pragma once

#include <cstdint>

#include "Engine/Core/Geometry.h"

// Whole rows of pixels at once: what drawing without a graphics card spends its time on. The pixels are those of
// Blend.h, and so are the sums, four pixels in one step. The compiler makes the best of it on every processor, and the
// results are the same on all.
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

// Reads a row out of a picture that is scaled or turned: each pixel is mixed from the four around its place, which
// moves on by the step.
void SampleRow(uint32_t* to, int count, const uint32_t* picture, int stride, FinePoint place, FinePoint step);

}  // namespace Engine
