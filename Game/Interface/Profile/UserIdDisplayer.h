#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Label;
}

namespace ZazaVediv::Plonko {

// Shows the id of this installation to players whom the support asks for it: after nine quick taps in the lower right
// corner. As many hide it again.
class UserIdDisplayer : public Engine::Component {
  public:
    FIELDS(UserIdDisplayer, userId)

  protected:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override { _touches.Leave(); }

  private:
    void OnTap(Engine::Vec2 place);

    Engine::Ref<Engine::Label> userId;
    Engine::Connection _touches;
    double _previousTap = -1;  // in seconds of the game
    int _tapCount = 0;
};

}  // namespace ZazaVediv::Plonko
