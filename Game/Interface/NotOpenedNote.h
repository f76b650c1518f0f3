#pragma once

#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// Tells where something lies that the player wanted to see and no program has opened. It hangs above everything and
// takes no keys: whatever the player is at goes on. After a while it leaves by itself.
class NotOpenedNote : public Engine::Component {
  public:
    // From now on there is one whenever something is not opened.
    static void Install();

    FIELDS(NotOpenedNote, message, closeButton)

  private:
    void Show(const std::string& place);

    Engine::Ref<Engine::Label> message;
    Engine::Ref<Engine::Button> closeButton;
};

}  // namespace ZazaVediv::Plonko
