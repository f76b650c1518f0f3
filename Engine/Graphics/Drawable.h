#pragma once

#include "Engine/Graphics/Painter.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// A component that can be seen. Running ones are drawn once a frame, far to near and then in the order of the tree.
class Drawable : public Component {
  public:
    virtual void Draw(Painter& painter, const DrawPlace& place) = 0;
};

}  // namespace Engine
