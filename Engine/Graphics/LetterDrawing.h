#pragma once

#include <memory>
#include <span>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/RichText.h"

namespace Engine {

class Raster;

// What a letter in its place covers, together with an outline of that width.
Rect AreaOf(const Letter& letter, float outline);

// Draws the letters within the area into a raster of that size. The letters have to outlive the raster. The outline
// runs behind all of them.
std::unique_ptr<Raster> DrawLetters(std::span<const Letter> letters, const Rect& area, int width, int height,
                                    float outline, Color outlineColor);

}  // namespace Engine
