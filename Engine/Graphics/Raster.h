#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

#include "Engine/Graphics/Pixels.h"

namespace Engine {

// A rectangle of pixels, counted from the top left corner; right and bottom are the first ones outside.
struct PixelRect {
    int left = 0, top = 0, right = 0, bottom = 0;

    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
    bool IsEmpty() const { return right <= left || bottom <= top; }
    PixelRect Shared(const PixelRect& other) const;
    friend bool operator==(const PixelRect&, const PixelRect&) = default;
};

// A picture at one size, ready for drawing: with premultiplied alpha and a transparent border of one pixel, so that
// turned and scaled edges come out smooth.
class Raster {
  public:
    explicit Raster(const Pixels& pixels);
    // Draws it: is given the first pixel, and how many there are from one row to the next. All are clear.
    using Drawing = std::function<void(uint32_t* pixels, int stride)>;
    Raster(int width, int height, Drawing draw)
        : _id(NewId()), _width(width), _height(height), _draw(std::move(draw)) {}

    // Draws the pixels on the first call; before that only size and id are available. Safe from any thread.
    void Prepare() const;
    bool IsPrepared() const { return !_draw; }

    int Width() const { return _width; }
    int Height() const { return _height; }
    int Stride() const { return _width + 2; }
    // Row -1 and the row below the last are clear; so are the pixels before and after each row.
    const uint32_t* Row(int y) const { return &_pixels[size_t(y + 1) * Stride() + 1]; }
    bool IsOpaque() const { return _opaque; }
    // The part of a row that is not transparent, up to but not including `to`. When the whole row is transparent, `to`
    // is less than `from`.
    struct Extent {
        int from, to;
    };
    Extent Seen(int y) const { return _seen[size_t(y + 1)]; }
    // No other one has the same, ever.
    uint64_t Id() const { return _id; }
    size_t Bytes() const { return size_t(_width + 2) * size_t(_height + 2) * sizeof(uint32_t); }

    // The same picture on the graphics card, kept here by whoever draws there.
    mutable std::shared_ptr<void> texture;

  private:
    static uint64_t NewId();
    void FindExtents() const;

    uint64_t _id;
    int _width, _height;
    mutable std::once_flag _prepared;
    mutable Drawing _draw;  // until it has drawn the rest
    mutable bool _opaque = false;
    mutable std::vector<uint32_t> _pixels;
    mutable std::vector<Extent> _seen;
};

}  // namespace Engine
