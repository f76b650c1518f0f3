#pragma once

#include <vector>

#include "Engine/Graphics/Painter.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Target.h"

namespace Engine {

// Turns what drawables ask for into pictures at the right size and place on a target.
class TargetPainter : public Painter {
  public:
    TargetPainter(Target& target, Sharpness sharpness) : _target(target), _sharpness(sharpness), _clip(target.Area()) {}

    void DrawSprite(const Sprite& sprite, const DrawPlace& place, const PictureStyle& style) override;
    void FillRect(const DrawPlace& place, Color color) override;
    void DrawLine(std::span<const Vec2> points, float width, const DrawPlace& place, Color color, const Sprite& texture,
                  float textureScale, float textureOffset) override;
    void PushClip(const DrawPlace& place) override;
    void PopClip() override;

    // The pixels that the place's rectangle covers, turned ones with all that lies around them.
    static PixelRect Covered(const DrawPlace& place);
    // Everything is drawn within this until the next call.
    void SetOuterClip(const PixelRect& clip);

  private:
    Target& _target;
    Sharpness _sharpness;
    PixelRect _clip;
    std::vector<PixelRect> _outerClips;
};

}  // namespace Engine
