#pragma once

#include <memory>

#include "Engine/Graphics/Drawable.h"

namespace Engine {

class Raster;

// Caches everything below its object as one picture: the ground, scenery, whatever does not change. The object's
// rectangle has to cover all that is to be seen. Touches still find the single objects.
class StillPicture : public Drawable {
  public:
    // Puts the picture together anew, after something in it has changed.
    void Renew() { _sprite = {}; }

    void Draw(Painter& painter, const DrawPlace& place) override;
    bool DrawsChildren() const override { return !_composing; }

  private:
    std::unique_ptr<Raster> Compose(int width, int height);

    Sprite _sprite;
    bool _composing = false;
};

}  // namespace Engine
