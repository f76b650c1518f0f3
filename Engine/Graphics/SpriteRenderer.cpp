#include "Engine/Graphics/SpriteRenderer.h"

namespace Engine {

void SpriteRenderer::Draw(Painter& painter, const DrawPlace& place) {
    const Vec2 size = sprite.Size() / kPixelsPerUnit;
    painter.DrawSprite(sprite, {place.toPixels, {-size.x / 2, -size.y / 2, size.x, size.y}, place.alpha},
                       {.color = color});
}

}  // namespace Engine
