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

// Shows the address of a page or file that the desktop failed to open, so that the player can open it himself. The note
// lies above all screens, leaves the keys to them, and goes away by itself.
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
