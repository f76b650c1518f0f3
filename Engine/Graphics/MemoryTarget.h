#pragma once

#include <optional>
#include <vector>

#include "Engine/Graphics/Target.h"

namespace Engine {

// Draws into memory, several times faster than SDL does without a graphics card: most pictures are neither turned nor
// scaled, and are drawn a whole row at a time.
//
// Nothing is drawn before Finish: by then it is known what has changed, and what hides all that lies below it.
class MemoryTarget : public Target {
  public:
    // In memory of its own, or in somebody else's, whose rows begin so many pixels apart.
    MemoryTarget(int width, int height);
    MemoryTarget(int width, int height, uint32_t* pixels, int stride);
    ~MemoryTarget() override;

    // A new picture begins.
    void Clear(Color color) override;
    void SetClip(const PixelRect& clip) override;
    void Fill(const PixelRect& area, Color color) override;
    void Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) override;

    // Draws everything requested since Clear, in bands on several threads, and returns the bands that have changed; the
    // others are not drawn again. All rasters have to exist until then.
    std::vector<PixelRect> Finish();

    // What has been drawn so far.
    Pixels Read();
    const uint32_t* Row(int y) const { return _pixels + ptrdiff_t{y} * _stride; }

  private:
    struct Order;
    struct Band;

    void Add(const Order& order, int top, int bottom);
    void Prepare(const std::vector<Band*>& bands);
    void Draw(const Band& band);
    void FillOver(const PixelRect& area, uint32_t pixel);
    uint32_t* Begin(int y) { return _pixels + ptrdiff_t{y} * _stride; }

    std::vector<uint32_t> _own;
    uint32_t* _pixels;  // 0xAARRGGBB, colours multiplied by alpha
    int _stride;
    PixelRect _clip;
    uint32_t _background = 0;
    std::optional<uint32_t> _drawnBackground;
    std::vector<Band> _bands;
};

}  // namespace Engine
