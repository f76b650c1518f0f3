#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Physics/Flight.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {

class Collider;

// Moves its object straight ahead at constant speed; its round Collider bounces off boxes. Each step begins where the
// object stands, so scripts may place it anywhere; its z stays. Switching it off sets its velocity to 0.
class Body final : public Component {
  public:
    float mass = 1;

    // Units per second.
    Vec2 Velocity() const;
    void SetVelocity(Vec2 velocity);
    // Pushes during the next step, and then no more.
    void AddForce(Vec2 force);

    FIELDS(Body, OPT(mass))

  protected:
    void OnEnable() override;
    void OnDisable() override;

  private:
    friend class Physics;

    Flight::Point _velocity;
    Vec2 _force;
    Ref<Collider> _collider;
};

}  // namespace Engine
