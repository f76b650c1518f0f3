#pragma once

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// The well is still dry: tells from which level of the commander on there is one.
class MagicWellLockPopUp : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { Close(); }

    FIELDS_AND_BASE(MagicWellLockPopUp, Menu, CancelButtonStage)

  protected:
    void OnStart() override;

  private:
    void Close();

    Engine::Ref<Engine::Button> CancelButtonStage;
};

}  // namespace ZazaVediv::Plonko
