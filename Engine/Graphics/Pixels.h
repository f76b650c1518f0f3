#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"

struct SDL_Surface;

namespace Engine {

// A picture in memory, for reading and writing single pixels. (0, 0) is the lower left one.
class Pixels {
  public:
    Pixels() = default;
    Pixels(int width, int height, Color color = {0, 0, 0, 0});
    // A copy of the surface, whatever its format.
    static Pixels Of(const SDL_Surface& surface);
    // Decodes a PNG or JPEG file, which may be untrusted. Nothing when it is damaged or has more than four million
    // pixels.
    static std::optional<Pixels> Decode(std::span<const uint8_t> file);

    int Width() const { return _width; }
    int Height() const { return _height; }

    Color At(int x, int y) const;
    void Set(int x, int y, Color color);
    // The colour at a point of the picture from (0, 0) to (1, 1), mixed from the four pixels around it.
    Color Sample(float u, float v) const;

    // Half as wide and high, each pixel mixed from four.
    Pixels Halved() const;

    std::vector<uint8_t> EncodePng() const;

    // Rows from the top, each pixel 0xAARRGGBB.
    std::vector<uint32_t>& Rows() { return _rows; }
    const std::vector<uint32_t>& Rows() const { return _rows; }
    static uint32_t Pack(Color color);

  private:
    size_t Index(int x, int y) const;

    int _width = 0, _height = 0;
    std::vector<uint32_t> _rows;
};

}  // namespace Engine
