#pragma once

#include "Engine/Core/Callback.h"
#include "Game/Interface/Results/ChestOpeningMenu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// Opens the oldest chest of the treasury.
class ChestOpenPopUp : public ChestOpeningMenu {
  public:
    // Called once, when the chest opens.
    void PayWith(Engine::Callback<void()> pay) { _pay = std::move(pay); }

    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override { OnOkButtonClicked(); }

    FIELDS_AND_BASE(ChestOpenPopUp, ChestOpeningMenu, OkButton)

  protected:
    using ChestOpeningMenu::ChestOpeningMenu;
    void OnStart() override;
    std::optional<Content> OpenChest() override;
    void ShowButtons(bool shown) override;
    virtual void OnOkButtonClicked();

  private:
    Engine::Ref<Engine::Button> OkButton;
    Engine::Callback<void()> _pay;
};

// Opens a chest full of gold that a friend has sent.
class GiftChestOpenPopUp : public ChestOpenPopUp {
  public:
    GiftChestOpenPopUp() : ChestOpenPopUp(true) {}
    void OnBackButtonClicked() override {}

    FIELDS_AND_BASE(GiftChestOpenPopUp, ChestOpenPopUp)

  protected:
    std::optional<Content> OpenChest() override;
    void OnOkButtonClicked() override;
};

}  // namespace ZazaVediv::Plonko
