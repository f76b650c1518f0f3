#pragma once

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// Something in the battle costs more than the player has: shows the way to the store.
class InGamePurchaseErrorSuccessPopUp : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { Close(); }

    FIELDS_AND_BASE(InGamePurchaseErrorSuccessPopUp, Menu, OkButtonStage, CancelButtonStage)

  protected:
    void OnStart() override;

  private:
    void Close();
    void GoToStore();

    Engine::Ref<Engine::Button> OkButtonStage, CancelButtonStage;
};

}  // namespace ZazaVediv::Plonko
