#include "Engine/Graphics/StillPicture.h"

#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

void StillPicture::Draw(Painter& painter, const DrawPlace& place) {
    if (_composing) return;
    const auto [width, height] = place.SizeInPixels();
    if (width <= 0 || height <= 0) return;
    const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    if (_sprite.Size() != size) {
        const Affine toWorld = Object().WorldPlacement();
        const float worldHeight = place.rect.height * toWorld.Scale().y;
        _composing = true;
        _sprite = Sprite::Of(
            Camera{toWorld.Apply(place.rect.Center()), worldHeight / 2}.Render(Object(), width, height, {0, 0, 0, 0}));
        _composing = false;
    }
    painter.DrawSprite(_sprite, place, {});
}

}  // namespace Engine
