#pragma once

#include "Engine/Scene/Tween.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// Tells who and what is in the game. The text rolls by and closes the screen at its end.
class CreditsMenu : public MenuSystem::Menu {
  public:
    void OnBackButtonClicked() override { OnGoBackButtonClicked(); }

    FIELDS_AND_BASE(CreditsMenu, Menu, Build, BackButton, creditsRectTransform)

  protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override { _rolling.Cancel(); }

  private:
    void LoadCredits();
    void OnGoBackButtonClicked();

    Engine::Ref<Engine::Label> Build;
    Engine::Ref<Engine::Button> BackButton;
    Engine::Ref<Engine::SceneObject> creditsRectTransform;
    Engine::Tween _rolling;
};

}  // namespace ZazaVediv::Plonko
