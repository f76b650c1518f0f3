#pragma once

#include "Engine/Core/Ref.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// The screens that only tell how a stage ended. Both buttons of each, and the back key, lead on to the same place.
class StageEndMenu : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { Leave(); }

  protected:
    virtual void Leave();
};

// Won, without a chest.
class StagePassedMenu : public StageEndMenu {
  public:
    void OnMenuWillAppear() override;

    FIELDS_AND_BASE(StagePassedMenu, Menu, HomeButton, CancelButton)

  protected:
    void OnStart() override;

  private:
    Engine::Ref<Engine::Button> HomeButton, CancelButton;
};

// Lost.
class StageFailedMenu : public StageEndMenu {
  public:
    FIELDS_AND_BASE(StageFailedMenu, Menu, HomeButtonStageFailed, CancelButtonStageFailed)

  protected:
    void OnStart() override;

  private:
    Engine::Ref<Engine::Button> HomeButtonStageFailed, CancelButtonStageFailed;
};

// Lost, but the stage's chest is the player's and begins to unlock.
class StageFailedChestGainedMenu : public StageFailedMenu {
  public:
    void OnMenuWillAppear() override;

  protected:
    void Leave() override;
};

// One of the first two stages is lost: the player tries it again at once.
class TryAgainPopUp : public StageEndMenu {
  public:
    FIELDS_AND_BASE(TryAgainPopUp, Menu, OkButtonStage, CancelButtonStage)

  protected:
    void OnStart() override;
    void Leave() override;

  private:
    Engine::Ref<Engine::Button> OkButtonStage, CancelButtonStage;
};

}  // namespace ZazaVediv::Plonko
