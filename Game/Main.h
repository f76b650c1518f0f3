#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Game/Battle/StageFlow.h"
#include "Game/Interface/MenuType.h"

namespace MenuSystem {
class MenuManager;
}

namespace ZazaVediv::Plonko {

// The game from its start on, and every road between the village and a stage. Scenery changes behind closed clouds.
class Main : public Engine::Component, public StageFlow {
  public:
    static Main& Instance() { return *_instance; }
    MenuSystem::MenuManager& Menus() const { return *menuManager; }

    // From the village into the player's next stage.
    void PlayBehindClouds(Engine::Callback<void()> onCloudsClose = {});
    // The same again after a lost first stage.
    void TryAgain() { PlayBehindClouds(); }
    // Ends the running stage and begins it anew.
    void Restart();
    // Leaves the running stage.
    void BackToTheMenu();

    // How a stage ends
    void GameOver() override;
    void CompleteStage() override;
    void FailTutorialLevel() override;

    // Closes the clouds, then presents the screen and opens them again. Both actions may be left out.
    void ShowMenuWithCloudAnimation(MenuSystem::MenuType menuToShow, Engine::Callback<void()> onCloudsClose,
                                    Engine::Callback<void()> onComplete = nullptr);
    void ToggleVillage(bool value);

    FIELDS(Main, menuManager, background, village, StoreBuilding, Clouds, gameLogo)

  protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { _pausing.Leave(); }
    void OnFrame() override;
    void OnFocus(bool focused) override {
        if (focused) CheckChests(true);  // without it the window may still be seen
    }
    void OnQuit() override;
    Rank FrameRank() const override { return Rank::Main; }

  private:
    void InitializeGame();
    void StartGame();
    void Play(bool isRestart);
    bool EndBattle();
    void LeaveBattle(float breath, MenuSystem::MenuType menuToShow, Engine::Callback<void()> onCloudsClose);
    void DestroyGame(bool isRestart);
    void UpdateGround(bool isMenu);
    void BuildingsIsActive(bool status);
    void PerformAfter(int frames, std::function<void()> work);
    void CheckChests(bool running);

    static inline Engine::Ref<Main> _instance;

    Engine::Ref<MenuSystem::MenuManager> menuManager;
    Engine::Ref<Engine::SceneObject> background, village, StoreBuilding, gameLogo;
    std::vector<Engine::Ref<Engine::SceneObject>> Clouds;
    Engine::Ref<Engine::SceneObject> _game;  // hosts the battle
    Engine::Connection _pausing;
};

}  // namespace ZazaVediv::Plonko
