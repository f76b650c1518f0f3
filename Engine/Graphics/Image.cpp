/*
 * Draws a sprite, or a filled rectangle when there is none, in the style's colour times the tint.
 */
#include "Engine/Graphics/Image.h"

#include "Engine/Scene/SceneObject.h"

namespace Engine {

void Image::SetNativeSize() {
    if (sprite) Object().SetSize(sprite.Size());
}

void Image::Draw(Painter& painter, const DrawPlace& place) {
    PictureStyle shown = style;
    shown.color = style.color * tint;
    if (sprite) painter.DrawSprite(sprite, place, shown);
    else painter.FillRect(place, shown.color);
}

}  // namespace Engine
