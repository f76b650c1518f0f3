#pragma once

#include "Engine/Graphics/Drawable.h"

namespace Engine {

// Shows everything below its object as one picture that is put together once: the ground, scenery, whatever rests. Its
// object's rectangle has to cover what is to be seen. Touches still find the single objects.
class StillPicture : public Drawable {
  public:
    // Puts the picture together anew, after something in it has changed.
    void Renew() { _sprite = {}; }

    void Draw(Painter& painter, const DrawPlace& place) override;
    bool DrawsChildren() const override { return !_composing; }

  private:
    Sprite _sprite;
    bool _composing = false;
};

}  // namespace Engine
