#pragma once

#include "Game/Interface/Results/ChestOpeningMenu.h"
#include "Game/Stage/ChestData.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// The stage is won, and its chest opens on the spot. For a video the player gets half of its gold again.
class StageCompletedMenu : public ChestOpeningMenu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override { GoHome(); }

    FIELDS_AND_BASE(StageCompletedMenu, ChestOpeningMenu, HomeButtonStageCompleted, WatchRewardedButton, ShareButton)

  protected:
    void OnStart() override;
    std::optional<Content> OpenChest() override;
    void ShowButtons(bool shown) override;
    void OnCoinsSeen() override;

  private:
    void GoHome();
    void Share();
    void WatchVideo();
    void EarnBonus();

    Engine::Ref<Engine::Button> HomeButtonStageCompleted, WatchRewardedButton, ShareButton;
    ChestData _chest;
    // The chest lies open, and stays so while the player looks at the share screen.
    bool _isOpen = false;
};

}  // namespace ZazaVediv::Plonko
