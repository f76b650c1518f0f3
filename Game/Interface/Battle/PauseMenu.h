#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Game/Battle/BattlePause.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/ToggleSprites.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

enum class SettingsType;

// Stops the battle, its time and its looping sounds until the player resumes it, begins the stage anew or leaves it.
class PauseMenu : public MenuSystem::Menu {
  public:
    // The player resumes the battle; the screen is still there.
    static inline Engine::Event<> OnBeforePauseMenuClosed;

    void OnMenuWillAppear() override;
    void OnMenuDidAppear() override;
    void OnMenuDidDisappear() override;
    void OnBackButtonClicked() override { onResumeButtonClicked(); }

    FIELDS_AND_BASE(PauseMenu, Menu, ResumeButton, CloseButton, SoundButton, MusicButton, HomeButton, RestartButton,
                    SoundSprites, MusicSprites, BackgroundSprites)

  protected:
    void OnStart() override;

  private:
    void UpdateUI();
    void onResumeButtonClicked();
    void Toggle(SettingsType type);
    void onHomeButtonClicked();
    void onRestartButtonClicked();

    Engine::Ref<Engine::Button> ResumeButton, CloseButton, SoundButton, MusicButton, HomeButton, RestartButton;
    ToggleSprites SoundSprites, MusicSprites, BackgroundSprites;
    BattlePause _pause;
};

}  // namespace ZazaVediv::Plonko
