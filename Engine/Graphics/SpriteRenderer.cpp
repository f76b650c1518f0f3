/*
 * Draws a sprite around its object's pivot, with light applied to the colour but not to its alpha.
 */
#include "Engine/Graphics/SpriteRenderer.h"

#include "Engine/Scene/SceneObject.h"

namespace Engine {

void SpriteRenderer::Draw(Painter& painter, const DrawPlace& place) {
    // 200 x 100 becomes 2 x 1 units.
    const Vec2 size = sprite.Size() / kPixelsPerUnit, pivot = Object().GetLayout().pivot;
    painter.DrawSprite(sprite, {place.toPixels, {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y}, place.alpha},
                       {.color = {color.r * light, color.g * light, color.b * light, color.a}});
}

}  // namespace Engine
