#pragma once

#include "Engine/Graphics/Painter.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// A component that can be seen. Running ones are drawn once a frame, far to near and then in the order of the tree.
class Drawable : public Component {
  public:
    virtual void Draw(Painter& painter, const DrawPlace& place) = 0;
    // Whether Draw also shows what lies below the object, which is then not drawn on its own.
    virtual bool DrawsChildren() const { return false; }
};

}  // namespace Engine
