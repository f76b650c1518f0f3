#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Pixels.h"

namespace Engine {

class Raster;

// Whether a picture must have exactly the size asked for, or may be scaled from another one while the size changes from
// frame to frame.
enum class Sharpness { Always, WhenSettled };

// The image of a Sprite: a vector drawing, which is sharp at every size, or pixels. It caches the rasters of the sizes
// at which it was last drawn.
class Picture {
  public:
    // The text of an SVG file. Its root tells the size, and with data-slice="left top right bottom" (or one number for
    // all) the borders that keep their size when the picture is stretched.
    static std::shared_ptr<Picture> FromSvg(std::string path, std::string svg);
    static std::shared_ptr<Picture> FromPixels(std::string path, Pixels pixels);
    // Drawn by code, at whatever size is asked for.
    using Drawing = std::function<std::unique_ptr<Raster>(int width, int height)>;
    static std::shared_ptr<Picture> FromDrawing(Vec2 size, Drawing drawing);
    ~Picture();
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    std::string path;
    Vec2 size;

    // A size in pixels. Where `borders` is not 0 they are that many times as wide as in the picture itself, and only
    // the middle is stretched.
    struct Shape {
        int width = 0, height = 0;
        float borders = 0;
        friend bool operator==(const Shape&, const Shape&) = default;
    };
    // Good until the next frame begins. It may not be drawn yet (see Raster::Prepare).
    const Raster* At(const Shape& shape, Sharpness sharpness);
    bool HasBorders() const;

    // Begins a new frame. When the cached rasters take too much memory, those unused for longest are freed; the limit
    // grows with the window.
    static void BeginFrame(size_t windowBytes = 0);
    static size_t BytesInUse();
    // Forgets all that is ready for drawing, as before a window closes.
    static void ForgetAll();

  private:
    struct Shown {
        Shape shape;
        int firstWanted, lastWanted;  // frames without a gap in between
        std::shared_ptr<const Raster> raster;
    };

    Picture();
    Shown& Want(const Shape& shape);
    std::shared_ptr<const Raster> Ready(Shape shape, Sharpness sharpness);
    std::shared_ptr<const Raster> StandIn(const Shape& shape) const;
    std::unique_ptr<Raster> Make(const Shape& shape);
    std::unique_ptr<Raster> Rasterise(int width, int height) const;
    std::unique_ptr<Raster> Slice(const Shape& shape);

    std::string _svg;
    Drawing _drawing;
    Pixels _pixels;
    float _left = 0, _top = 0, _right = 0, _bottom = 0;  // borders
    std::vector<Shown> _shown;
};

}  // namespace Engine
