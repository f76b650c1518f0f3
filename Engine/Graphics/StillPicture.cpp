/*
 * Draws an object into a picture and then shows that picture in its place. Draw makes a new one
 * only when the size changes, and the picture calls Compose for its pixels.
 */
#include "Engine/Graphics/StillPicture.h"

#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Raster.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

void StillPicture::Draw(Painter& painter, const DrawPlace& place) {
    // Compose draws this same object, so without the flag the picture would be drawn into itself.
    if (_composing) return;
    const Vec2 size = place.rect.Size();
    if (_sprite.Size() != size) {
        _sprite = Sprite(Picture::FromDrawing(size, [this](int width, int height) { return Compose(width, height); }));
    }
    painter.DrawSprite(_sprite, place, {});
}

std::unique_ptr<Raster> StillPicture::Compose(int width, int height) {
    const Affine toWorld = Object().WorldPlacement();
    const Rect rect = Object().LocalRect();
    const Camera camera{toWorld.Apply(rect.Center()), rect.height * toWorld.Scale().y / 2};
    _composing = true;
    auto raster = std::make_unique<Raster>(width, height, [&](uint32_t* pixels, int stride) {
        MemoryTarget target(width, height, pixels, stride);
        camera.Draw(Object(), target, Sharpness::Always);
        target.Finish();
    });
    // Drawn right here, while the locals that the drawing refers to exist and _composing is set.
    raster->Prepare();
    _composing = false;
    return raster;
}

}  // namespace Engine
