/*
 * Sets up the battle's scene and services, then plays stage after stage with no screen between
 * them. StageAfterStage registers itself as the stage flow, and all three ways for a stage to end
 * lead to the same EndStage, which clears the old game away and starts the next.
 */
#include "Game/Battle/BareBoard.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Battle/BattleScripts.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/StageFlow.h"
#include "Game/Battle/Turn.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/StageUtils.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/UiUtils.h"

namespace ZazaVediv::Plonko::BareBoard {
namespace {

// What is left of the stage flow when nothing is shown between two stages.
class StageAfterStage : public Engine::Component, public StageFlow {
  public:
    void GameOver() override { EndStage(); }
    void CompleteStage() override { EndStage(); }
    void FailTutorialLevel() override { EndStage(); }

  protected:
    void OnCreate() override {
        // Registered before the first game is created, so that this flow is in place for it.
        Use(this);
        StartStage();
    }

  private:
    void StartStage() {
        _game = Engine::SceneObject::Create("Game");
        _game->AddComponent<GameController>();
    }
    void EndStage() {
        // The status changes a second before the game is destroyed, so steps that wait for
        // GAME_OVER can still run.
        Turn::GoTo(*Pools::sharedInstance().game, GameStatus::GAME_OVER);
        Engine::Tween::Call(this, 1, [this] {
            // Looked up before StartStage and possibly absent. The views outlive their game by 0.2
            // seconds.
            Engine::SceneObject* views = Engine::Scene::Find("Game Views");
            _game->DestroyNow();
            if (views) views->DestroyAfter(0.2f);
            StartStage();
        });
    }

    Engine::Ref<Engine::SceneObject> _game;
};

}  // namespace

void Open() {
    // Must precede the loading of the battle scene, which names these scripts.
    RegisterBattleScripts();
    PlayerUtils::ListenToStages();
    StageUtils::ListenToStages();
    UiUtils::ListenToStages();
    Pools::sharedInstance().SetAllPools();
    Engine::SceneTemplate::Load("Scenes/Battle").Instantiate();
    ObjectPool::GetInstance().Init(Engine::SceneObject::Create("Pooled Objects"));
    ObjectPool::GetInstance().RegisterAll();
}

void Play() {
    Open();
    Engine::SceneObject::Create("Stages").AddComponent<StageAfterStage>();
}

}  // namespace ZazaVediv::Plonko::BareBoard
