#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {

// What is drawn into: the window through the graphics card, or plain memory. Pixels count from the top left corner.
class Target {
  public:
    virtual ~Target() = default;

    int Width() const { return _width; }
    int Height() const { return _height; }
    PixelRect Area() const { return {0, 0, _width, _height}; }

    virtual void Clear(Color color) = 0;
    // Only pixels within are changed from now on.
    virtual void SetClip(const PixelRect& clip) = 0;
    virtual void Fill(const PixelRect& area, Color color) = 0;
    // Draws a part of the raster; the placement leads from its pixels to those of the target.
    virtual void Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) = 0;

  protected:
    Target(int width, int height) : _width(width), _height(height) {}

    int _width, _height;
};

}  // namespace Engine
