#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
class SceneObject;
}  // namespace Engine

namespace ZazaVediv::Plonko {

class PowerUpManager;

// The screen of the battle: pause, diamonds, the end of an attack, and the power-ups.
class InGameMenu : public MenuSystem::Menu {
  public:
    // Whether the diamonds lead to the store.
    void Activate() { isActive = true; }
    void Deactivate() { isActive = false; }

    // An attack runs, and can be ended early.
    void OpenAttackContainer() { ShowAttack(true); }
    void CloseAttackContainer() { ShowAttack(false); }
    void CancelAttack();
    // By another screen. Not once the stage is over, nor in the frame in which its battle is gone and its result still
    // on the way.
    bool MayBeCovered() const;

    void OnMenuWillAppear() override;
    void OnMenuWillDisappear() override;
    void OnMenuDidAppear() override;
    bool HandleBackButton() override;
    void OnBackButtonClicked() override { Pause(); }

    FIELDS_AND_BASE(InGameMenu, Menu, PauseButton, DiamondButton, EndAttackButton, IdleContainer, PowerUpContainer,
                    powerUpManager)

  protected:
    void OnStart() override;

  private:
    void WatchTurns();
    void ShowAttack(bool runs);
    void Pause();
    void OpenStore();

    Engine::Ref<Engine::Button> PauseButton, DiamondButton, EndAttackButton;
    Engine::Ref<Engine::SceneObject> IdleContainer, PowerUpContainer;
    Engine::Ref<PowerUpManager> powerUpManager;
    bool isActive = false;   // the diamonds lead to the store
    bool isVisible = false;  // nothing lies over the battle
    Engine::Connection _turns;
};

}  // namespace ZazaVediv::Plonko
