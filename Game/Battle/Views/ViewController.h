#pragma once

#include <string_view>

#include "Engine/Core/Geometry.h"
#include "Engine/Entities/Entity.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Animator;
class Body;
class Collider;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// The script on the scene object that shows an entity, through which the steps of the battle reach that object. It
// comes from the object pool and goes back there.
class ViewController : public Engine::Component {
  public:
    Engine::Vec3 Position() const;
    void SetPosition(Engine::Vec3 position);
    Engine::Collider& Collider() const { return Engine::Need(_collider, "the view's collider"); }
    Engine::Body& Body() const { return Engine::Need(_body, "the view's body"); }

    void Link(Engine::Entity entity);
    Engine::Entity Linked() const;

    virtual void Show();
    // Leaves everything as the next entity needs it.
    virtual void Reset();

    // Both do nothing without an animator.
    void Animate(std::string_view trigger);
    void ResetTrigger(std::string_view trigger);

  protected:
    void OnCreate() override;

  private:
    Engine::Animator* Animator() const;

    // Beside this script; there since the view was first shown.
    Engine::Collider* _collider = nullptr;
    Engine::Body* _body = nullptr;
};

}  // namespace ZazaVediv::Plonko
