/*
 * Offers the player a plain opening, one for diamonds or a ticket, and one for a rewarded video.
 * The tap handlers lead to Open, which passes the payment on to the opening screen, while the back
 * button does the same as the close buttons.
 */
#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Ref.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// The treasury: how long the oldest chest still takes, and the ways to open it now.
class ChestPopUp : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuDidAppear() override;
    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override { OnCloseButtonClicked(); }

    FIELDS_AND_BASE(ChestPopUp, Menu, OpenButtonStage, OpenWithHardCurrencyButton, OkButtonStage, CancelButtonStage,
                    WatchRewardedButton)

  protected:
    void OnStart() override;

  private:
    void OnOpenButtonClicked();
    void OnOpenWithHardCurrencyButtonClicked();
    void OnWatchRewardedButtonClicked();
    void OnCloseButtonClicked();
    // An empty pay means that the opening itself charges nothing.
    void Open(Engine::Callback<void()> pay);

    Engine::Ref<Engine::Button> OpenButtonStage, OpenWithHardCurrencyButton, OkButtonStage, CancelButtonStage,
        WatchRewardedButton;
};

}  // namespace ZazaVediv::Plonko
