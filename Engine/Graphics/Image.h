#pragma once

#include "Engine/Graphics/Drawable.h"

namespace Engine {

// A picture that fills its object's rectangle; without a sprite, its colour does.
class Image : public Drawable {
  public:
    Sprite sprite;
    PictureStyle style;
    // Laid over all of that, as for a button that cannot be used.
    Color tint;

    // Gives the object the size of the picture.
    void SetNativeSize();

    void Draw(Painter& painter, const DrawPlace& place) override;
};

}  // namespace Engine
