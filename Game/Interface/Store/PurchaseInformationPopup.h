#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace MenuSystem {

// Tells the player what became of a purchase.
class PurchaseInformationPopup : public Menu {
  public:
    // The follow-up runs once, a frame after the popup has gone: by then the screen below is in front again.
    void ShowMessage(const std::string& message, Engine::Callback<void()> onHide);

    void OnMenuDidDisappear() override;

    FIELDS_AND_BASE(PurchaseInformationPopup, Menu, _informationText, _okButton)

  protected:
    void OnStart() override;

  private:
    Engine::Ref<Engine::Label> _informationText;
    Engine::Ref<Engine::Button> _okButton;
    Engine::Callback<void()> _onHideHandler;
};

}  // namespace MenuSystem
