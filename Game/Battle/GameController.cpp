/*
 * Runs one battle from creation to destruction. OnCreate builds the world and the tutorials,
 * OnStart creates the systems over the shared pools and then the input, and OnFrame executes the
 * systems unless the battle is paused. The pools, the player's world and the static
 * tutorialController outlive this object, so OnDestroy has to clear them. It does so in order:
 * what is to be kept is saved first, then the systems are torn down, and the pools and the world
 * are emptied last.
 */
#include "Game/Battle/GameController.h"

#include "Engine/Core/Time.h"
#include "Engine/Entities/Systems.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Battle/BattleOrder.h"
#include "Game/Battle/StageAnalyticsUtils.h"
#include "Game/Battle/StageEnd/ChestContent.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Touch/InputController.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Pools.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {
namespace {

void CountGame() {
    Framework::IPersistencyService& store = GameServices::GetDB();
    store.SetInt("game_index", store.GetInt("game_index") + 1, true);
}

void PlayMusic(Music music, const std::string& ownPiece = {}) {
    GameServices::GetAudioService().SetMusic(music, ownPiece);
    GameServices::GetAudioService().PlayMusic();
}

// The erasing works on a local copy of the list, so tutorials of other types are left out here
// only.
std::unique_ptr<TutorialController> CreateTutorials() {
    auto tutorials = PlayerUtils::GetTutorials();
    std::erase_if(tutorials, [](const auto& each) { return each->type != "game"; });
    return std::make_unique<TutorialController>(tutorials);
}

}  // namespace

std::unique_ptr<TutorialController> GameController::tutorialController;

GameController::GameController() = default;
GameController::~GameController() = default;

void GameController::OnCreate() {
    CountGame();
    GameData& game = PlayerUtils::CreateWorld();
    GameEvents::OnGameInitializing.Raise(game);
    tutorialController = CreateTutorials();
    TutorialController::InitializeGameStartTutorials(game);
    AnalyticsUtils::SendStartEvent("newg");
}

void GameController::OnEnable() {
    // OnDisable leaves this connection, so a pause of the app saves the battle only while the
    // object is enabled.
    _pausing = Framework::AppLifeCycleManager::OnPause.Subscribe(this, [] { PlayerUtils::Save(); });
}

void GameController::OnStart() {
    _systems = CreateSystems(Pools::sharedInstance());
    _systems->Initialize();
    Engine::SceneObject::Create("Input", &Object()).AddComponent<InputController>();
    PlayMusic(Music::InGame, RegionFactory::Instance().GetMusicForStage(PlayerUtils::GetCurrentStage()));
    OnSystemsCreated.Raise();
}

void GameController::OnFrame() {
    if (tutorialController) tutorialController->Update();
    Pool& pool = *Pools::sharedInstance().game;
    // OnFrame uses _systems without asking whether it is there. It relies on the status for that,
    // which InitializeGameSystem adds in its Initialize. The tutorials and the stage's time are
    // called in a pause too.
    if (pool.hasGameStatus() && !Turn::Is(pool, GameStatus::PAUSED)) _systems->Execute();
    StageUtils::AddStageTimeElapsed(Engine::Time::Delta());
}

void GameController::OnDestroy() {
    tutorialController.reset();  // with what it shows, as nobody would ever close that
    // Reads the game pool, so it has to come before the pools are reset, and before the save.
    StageUtils::TakeChestAlong(*Pools::sharedInstance().game);
    PlayerUtils::Save();
    // There are no systems when the object goes before OnStart has run.
    if (_systems) {
        _systems->TearDown();
        _systems->ClearReactiveSystems();
    }
    for (Pool* pool : Pools::sharedInstance().allPools()) pool->Reset();
    PlayerUtils::GetGame().world.reset();
    PlayMusic(Music::Menu);
}

}  // namespace ZazaVediv::Plonko
