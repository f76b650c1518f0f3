#pragma once

#include <vector>

#include "Engine/Graphics/Target.h"

namespace Engine {

struct Tint;

// Draws into memory, several times faster than SDL does without a graphics card: whole rows where a picture is neither
// turned nor scaled, which most are.
class MemoryTarget : public Target {
  public:
    MemoryTarget(int width, int height);

    void Clear(Color color) override;
    void SetClip(const PixelRect& clip) override;
    void Fill(const PixelRect& area, Color color) override;
    void Draw(const Raster& raster, const PixelRect& part, const Affine& place, Color color) override;

    // What has been drawn so far.
    Pixels Read() const;
    const uint32_t* Row(int y) const { return &_pixels[size_t(y) * _width]; }

  private:
    void DrawStraight(const Raster& raster, const PixelRect& part, int x, int y, const Tint& tint);
    void DrawMapped(const Raster& raster, const PixelRect& part, const Affine& place, const Tint& tint);

    uint32_t* Row(int y) { return &_pixels[size_t(y) * _width]; }

    std::vector<uint32_t> _pixels;   // 0xAARRGGBB, colours multiplied by alpha
    std::vector<uint32_t> _sampled;  // one row, while a scaled or turned picture is drawn
    PixelRect _clip;
};

}  // namespace Engine
