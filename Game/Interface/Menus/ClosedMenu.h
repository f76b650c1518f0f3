#pragma once

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// Stands where a screen is still to come: says so, and closes.
class ClosedMenu : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { Close(); }

    FIELDS_AND_BASE(ClosedMenu, Menu, CloseButton, OkButton)

  protected:
    void OnStart() override;

  private:
    void Close();

    Engine::Ref<Engine::Button> CloseButton, OkButton;
};

}  // namespace ZazaVediv::Plonko
