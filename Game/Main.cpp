#include "Game/Main.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Graphics/StillPicture.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageAnalyticsUtils.h"
#include "Game/Battle/StageEnd/ChestContent.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/DataBinding/ContextManager.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/Keyboard.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Store/PurchaseInformationController.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/StartServices.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using Engine::Log;
using MenuSystem::MenuType;

namespace {

constexpr float kCloudsClearTime = CloudsController::CLOUDS_CLEAR_TIME;
// Where the scenery lies while the village is seen, and during a stage.
constexpr float kSceneryInVillage = 701.4f, kSceneryInStage = -582;

// Seconds until the clouds close over a lost stage, and over a won one.
constexpr float kWallFalls = 1.2f, kBossFalls = 1;

void ShowInterstitial() { GameServices::GetAdManager().ShowInterstitial(); }

// The figure waits in the village for the next stage.
void SendMageToMenu() {
    Pools::sharedInstance().common->ReplaceMagePosition(Constants::MAGE_MAIN_MENU_POSITION, 0, true, nullptr);
}

Engine::Routine After(int frames, std::function<void()> work) {
    co_await Engine::Wait::Frames(frames);
    work();
}

}  // namespace

// The program starts

void Main::OnCreate() {
    _instance = *this;
    Use(this);
    StartServices([this] { InitializeGame(); });
}

void Main::InitializeGame() {
    DataBinding::Core::ContextManager::Inst().Init();
    UiUtils::ToggleLiveEventBackground(false);
    Log::Plain("Main : startgame from awake : gameindex: {0}", GameServices::GetDB().GetInt("game_index", 0));
    ObjectPool::GetInstance().Init(Object());
    ObjectPool::GetInstance().RegisterAll();

    PlayerUtils::SetGame(GameFactory::Create());
    if (PlayerUtils::CanUnlockMagicWell()) {
        PlayerUtils::OnboardMagicWell();
        HeroUnitUtils::OnboardHeroUnits();
    }
    PlayerUtils::ListenToStages();
    StageUtils::ListenToStages();

    // Players who bought something before there was an ad removal have it from the first start that knows of it.
    Framework::IPersistencyService& db = GameServices::GetDB();
    if (!db.GetBool("AdRemoveSystemUpdate", false)) {
        db.SetBool("AdRemoveSystemUpdate", true, true);
        if (PlayerUtils::DidIAP()) PlayerUtils::AddRemoveAds();
    }
    PlayerUtils::UpdateContext();
    UiUtils::UpdateContext();
    UpdateGround(true);
    UiUtils::UpdateStarCount();
    UiUtils::UpdateLiveEventCountingDown(false);

    Pools::sharedInstance().SetAllPools();
    Pools::sharedInstance().meta->SetGold(0);
    ChestService::Instance().CheckChestState();
    GameServices::GetAdManager().SetBannerPosition(BannerPosition::BottomCenter);
    GameServices::GetAdManager().HideBanner();
    MenuSystem::PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([this] { StartGame(); });
}

void Main::StartGame() {
    Log::Plain("&&& : startgame");
    GameServices::GetComplianceService().ShowPolicyChangeNotificationPopup(Framework::PolicyChange::TermsOfService);
    const int stage = PlayerUtils::GetCurrentStage();
    Framework::IPersistencyService& db = GameServices::GetDB();
    if (db.GetInt("updatestage", -1) == -1) {
        db.SetInt("updatestage", stage);
        Log::Plain("[Main] Update stage key is set to: {0}", stage);
    }
    // The program may have ended between the victory and the opening of its chest.
    const auto chest = PlayerUtils::GetLastChest();
    const MenuType first = chest && chest->hasKey ? MenuType::StageCompleted : MenuType::Main;
    const auto showFirstScreen = [=, this] {
        GameServices::GetAudioService().SetMusic(Music::Menu);
        GameServices::GetAudioService().PlayMusic();
        menuManager->PresentMenu(first);
        BuildingsIsActive(true);
        gameLogo->SetActive(false);
    };

    // New players go on without a tap until they have seen how to upgrade, and see the village only then.
    if (stage == 1) {
        Framework::SceneAttachment::AttachCoroutine(After(2, [=, this] {
            GameServices::GetComplianceService().OverrideRollbackTimeScaleValue(0);
            PlayBehindClouds(showFirstScreen);
        }));
        return;
    }
    showFirstScreen();
    if (stage == 2) {
        const auto& tutorials = PlayerUtils::GetTutorials();
        const auto last = std::ranges::find(tutorials, "PlayEnd", &TutorialData::id);
        if (last != tutorials.end() && (*last)->isCompleted) PlayBehindClouds();
    }
}

// Between village and stage

void Main::ShowMenuWithCloudAnimation(MenuType menuToShow, Engine::Callback<void()> onCloudsClose,
                                      Engine::Callback<void()> onComplete) {
    CloudsController& clouds = CloudsController::Instance();
    WriteUi({{"clouds.toBattle", menuToShow == MenuType::InGame}});
    const auto change = [=, this, &clouds] {
        onCloudsClose();
        menuManager->PresentMenu(menuToShow);
        const auto open = [=, &clouds] { clouds.StartAnimateCloudsOut(kCloudsClearTime, onComplete); };
        Engine::Tween::Call(this, 0.15f, open).IgnoreTimeScale();
    };
    clouds.StartAnimateCloudsIn(kCloudsClearTime, change);
}

void Main::PlayBehindClouds(Engine::Callback<void()> onCloudsClose) {
    ShowMenuWithCloudAnimation(MenuType::InGame, [=, this] {
        onCloudsClose();
        ToggleVillage(false);
        Play(false);
    });
}

void Main::ToggleVillage(bool value) { village->SetActive(value); }

void Main::PerformAfter(int frames, std::function<void()> work) { StartRoutine(After(frames, std::move(work))); }

// The battle's screen has to be there before the battle, which takes one frame.
void Main::Play(bool isRestart) {
    Log::Plain("&&&play run {0}", isRestart);
    PerformAfter(2, [=, this] {
        if (!isRestart) BuildingsIsActive(false);
        _game = Engine::SceneObject::Create("Game");
        _game->AddComponent<GameController>();
        if (!isRestart) {
            background->SetAnchoredPosition({0, kSceneryInStage});
            gameLogo->SetActive(true);
        }
        UpdateGround(false);
        StageUtils::UpdatePowerUpsDamage();
        UiUtils::UpdateChestStatus(true);
    });
}

void Main::UpdateGround(bool isMenu) {
    UiUtils::UpdateGrids(isMenu);
    UiUtils::UpdateBackgrounds(false);
    background->GetInChildren<Engine::StillPicture>()->Renew();
}

void Main::BuildingsIsActive(bool status) {
    StoreBuilding->SetActive(status);
    for (const auto& cloud : Clouds) Engine::Tween::Alpha(*cloud, status ? 0 : 1, 0.25f).IgnoreTimeScale();
}

void Main::DestroyGame(bool isRestart) {
    for (const auto& pooled : Object().Children()) pooled->SetActive(false);
    if (!isRestart) {
        PerformAfter(1, [this] { background->SetAnchoredPosition({0, kSceneryInVillage}); });
        BuildingsIsActive(true);
        gameLogo->SetActive(false);
    }
    GameServices::GetAdManager().HideBanner();
    Engine::SceneObject* views = Engine::Scene::Find("Game Views");
    if (_game) _game->DestroyNow();
    PlayerUtils::UpdateStageContext();  // from here on the next stage is shown
    if (views) views->DestroyAfter(0.2f);
    FloatingTextManager::RemoveTexts();
    // No clouds hide how he would come from his place in the village.
    if (isRestart) Engine::Scene::FindByTag("Commander")->SetLocalPosition(Constants::MAGE_DEFAULT_POSITION);
}

// The ends of a stage

// From here on no step of the battle does anything. False when it was over already.
bool Main::EndBattle() {
    Pools& pools = Pools::sharedInstance();
    if (!Turn::GoTo(*pools.game, GameStatus::GAME_OVER)) return false;
    pools.common->CreateEntity().AddMageAnimation("idle");
    return true;
}

// What has just happened on the board is seen for so many seconds, then the clouds close.
void Main::LeaveBattle(float breath, MenuType menuToShow, Engine::Callback<void()> onCloudsClose) {
    CloudsController::Instance().HoldTouches();
    const auto leave = [=, this] { ShowMenuWithCloudAnimation(menuToShow, onCloudsClose); };
    Engine::Tween::Call(this, breath, leave).IgnoreTimeScale();
}

void Main::GameOver() {
    EndBattle();
    MenuSystem::PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([this] {
        SendMageToMenu();
        AnalyticsUtils::SendEndEvent("lose");
        const bool isChestDropped = StageUtils::IsChestDropped();
        const MenuType menu = isChestDropped ? MenuType::StageFailedChestGained : MenuType::StageFailed;
        LeaveBattle(kWallFalls, menu, [this] {
            DestroyGame(false);
            UiUtils::UpdateContext();
            ToggleVillage(true);
            ShowInterstitial();
        });
    });
}

void Main::CompleteStage() {
    EndBattle();
    SendMageToMenu();
    AnalyticsUtils::SendEndEvent("success");
    // The battle sees its end before it is taken down.
    PerformAfter(1, [this] {
        const bool isChestDropped = StageUtils::IsChestDropped();
        if (isChestDropped) {
            DestroyGame(false);
            ShowInterstitial();
            menuManager->PresentMenu(MenuType::StageCompleted);
            return;
        }
        LeaveBattle(kBossFalls, MenuType::StagePassed, [this] {
            DestroyGame(false);
            ShowInterstitial();
            ToggleVillage(true);
        });
    });
}

void Main::FailTutorialLevel() {
    EndBattle();
    AnalyticsUtils::SendEndEvent("lose");
    LeaveBattle(kWallFalls, MenuType::TryAgain, [this] {
        DestroyGame(false);
        ToggleVillage(true);
        UiUtils::UpdateContext();
    });
}

void Main::BackToTheMenu() {
    EndBattle();
    ShowMenuWithCloudAnimation(MenuType::Main, [this] {
        ToggleVillage(true);
        DestroyGame(false);
        UiUtils::ToggleLiveEventBackground(false);
        ShowInterstitial();
        ChestService::Instance().CheckChestState();
    });
}

void Main::Restart() {
    if (!EndBattle()) return;  // tapped twice
    PerformAfter(1, [this] {
        AnalyticsUtils::SendEndEvent("restart");
        ShowInterstitial();
        if (menuManager->ActiveMenu()->Type() != MenuType::InGame) menuManager->Pop();  // Escape may have been quicker
        DestroyGame(true);
        CheckChests(true);
        PerformAfter(1, [this] { Play(true); });
    });
}

// What the player does to the program

void Main::OnFrame() { Keyboard::Obey(*menuManager); }

void Main::OnEnable() {
    _pausing = Framework::AppLifeCycleManager::OnPauseStateChanged.Subscribe(
        this, [this](bool paused) { CheckChests(!paused); });
}

// Closing the window leaves the stage as well, and the chest that was caught there begins to unlock.
void Main::OnQuit() {
    if (!_game) return;
    Pool& battle = *Pools::sharedInstance().game;
    if (Turn::Is(battle, GameStatus::STAGE_ENDED)) AnalyticsUtils::SendEndEvent("success");
    StageUtils::TakeChestAlong(battle);
    CheckChests(true);
}

// While nobody looks, the chests' time is not counted but reckoned afterwards.
void Main::CheckChests(bool running) {
    if (!HaveServicesStarted()) return;
    ChestService& chests = ChestService::Instance();
    running ? chests.CheckChestState() : chests.KillCoroutine();
}

}  // namespace ZazaVediv::Plonko
