#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Animator;
class SpriteRenderer;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// The commander's figure with the hat that the player chose. There is one: it stands in the village and on the wall,
// and a screen may borrow it.
class MageController : public Engine::Component {
  public:
    static MageController& Instance() { return *_instance; }

    // "idle", "attack" or "popup".
    void Play(std::string_view animation);
    // Until it is sent back.
    void MoveTo(Engine::SceneObject& place);
    void MoveBack() { MoveTo(*_home); }

    FIELDS(MageController, figure, hat)

  protected:
    void OnCreate() override;

  private:
    void PutOnHat(const std::string& id);

    static inline Engine::Ref<MageController> _instance;

    Engine::Ref<Engine::Animator> figure;
    Engine::Ref<Engine::SpriteRenderer> hat;
    Engine::Ref<Engine::SceneObject> _home;
};

}  // namespace ZazaVediv::Plonko
