#pragma once

#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// A picture in the world of which only so much is seen, from the left: a bar that fills.
class FilledSpriteRenderer : public Engine::Drawable {
  public:
    FIELDS(FilledSpriteRenderer, sprite, OPT(fill))

    void Fill(float amount) { fill = amount; }

    void Draw(Engine::Painter& painter, const Engine::DrawPlace& place) override {
        const Engine::Vec2 size = sprite.Size() / Engine::SpriteRenderer::kPixelsPerUnit;
        painter.DrawSprite(sprite, {place.toPixels, {-size.x / 2, -size.y / 2, size.x, size.y}, place.alpha},
                           {.fill = fill});
    }

  private:
    Engine::Sprite sprite;
    float fill = 1;
};

}  // namespace ZazaVediv::Plonko
