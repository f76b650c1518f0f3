#pragma once

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// The settings as a screen of their own. Players find them in the village's drawer instead.
class SettingsMenu : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { Close(); }

    FIELDS_AND_BASE(SettingsMenu, Menu, SettingsCloseButton, MusicButton, SoundButton, AboutButton,
                    RestorePurchaseButton)

  protected:
    void OnStart() override;

  private:
    void Close();

    Engine::Ref<Engine::Button> SettingsCloseButton, MusicButton, SoundButton, AboutButton, RestorePurchaseButton;
};

}  // namespace ZazaVediv::Plonko
