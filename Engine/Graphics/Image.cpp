#include "Engine/Graphics/Image.h"

#include "Engine/Scene/SceneObject.h"

namespace Engine {

void Image::SetNativeSize() {
    if (sprite) Object().SetSize(sprite.Size());
}

void Image::Draw(Painter& painter, const DrawPlace& place) {
    if (sprite) painter.DrawSprite(sprite, place, style);
    else painter.FillRect(place, style.color);
}

}  // namespace Engine
