#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// What others run into: the rectangle of its object or, with a radius, a circle about the object's place. The object's
// layer decides whom it meets. It counts while it is enabled and its object is active.
//
// Circles fly when their object has a Body. Boxes rest; scripts may move them, but they push nothing. Circles don't
// meet each other, nor do boxes.
class Collider final : public Component {
  public:
    float radius = 0;
    // Others pass through it and it through them; both sides are still told, by OnTrigger. It may change at any time:
    // with those that touch right then, a contact of the other kind begins.
    bool isTrigger = false;

    // The upright rectangle around it in the world.
    Rect Bounds() const;
    float WorldRadius() const;

    FIELDS(Collider, OPT(radius), OPT(isTrigger))

  protected:
    void OnEnable() override;
    void OnDisable() override;

  private:
    friend class Physics;

    struct Touch {
        const Collider* box;
        bool solid;
        bool operator==(const Touch&) const = default;
    };
    std::vector<Touch> _touching;  // what this circle touches since an earlier step
};

}  // namespace Engine
