/*
 * Drives the battle screen: its buttons open the pause menu or the store or call off a running
 * attack, and the battle's game status decides whether the store button reacts. Pause and
 * OpenStore each need their own flag and MayBeCovered. The flags follow the menu's appearing and
 * disappearing, while Activate and Deactivate change the store's flag alone. The battle is looked
 * up anew for each question instead of being kept.
 */
#include "Game/Interface/Battle/InGameMenu.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/Recall.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Battle/PowerUpManager.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using MenuSystem::MenuType;

namespace {

bool IsTurn(GameStatus status) {
    const auto& battle = Pools::sharedInstance().game;
    return battle && Turn::Is(*battle, status);
}

bool IsStageOver() {
    const auto& battle = Pools::sharedInstance().game;
    return battle && Turn::IsStageOver(*battle);
}

}  // namespace

void InGameMenu::OnStart() {
    OnTap(*this, {DiamondButton}, &InGameMenu::OpenStore);
    OnTap(*this, {PauseButton}, &InGameMenu::Pause);
    OnTap(*this, {EndAttackButton}, &InGameMenu::CancelAttack);
    UiUtils::OnOpenAttackContainerStatus.Subscribe(this, [this] { OpenAttackContainer(); }).Keep();
    UiUtils::OnCloseAttackContainerStatus.Subscribe(this, [this] { CloseAttackContainer(); }).Keep();
    // Every battle begins with empty pools, which know no listener any more.
    GameController::OnSystemsCreated.Subscribe(this, [this] { WatchTurns(); }).Keep();
    // Covers a battle whose systems were created before this screen subscribed; for later ones the
    // event above does it.
    WatchTurns();
}

// The store stays shut while a power-up strikes.
void InGameMenu::WatchTurns() {
    const auto& battle = Pools::sharedInstance().game;
    if (!battle) return;
    // The group belongs to one battle's pool, so the subscription has to be made again for the
    // next battle, and _turns then holds the new one.
    _turns = battle->GetGroup(GameMatcher::GameStatus)
                 .OnEntityAdded.Subscribe(this, [this](Engine::Group&, Entity turn, int, Engine::EntityComponent&) {
                     // Each new status decides afresh: POWERUP locks the button, and whichever
                     // status follows unlocks it.
                     DiamondButton->SetInteractable(turn.gameStatus().value != GameStatus::POWERUP);
                 });
}

void InGameMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    powerUpManager->CloseTooltips();
    GameServices::GetAdManager().ShowBanner();
    const int meteorStage = PowerUpFactory::Instance().GetPowerUpUnlockStage(0);
    // This only switches the container on. The single rows inside still hide themselves by their
    // own unlock stage.
    if (PlayerUtils::GetCurrentStage() >= meteorStage) PowerUpContainer->SetActive(true);
}

void InGameMenu::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    // The screen can also appear in the middle of an attack, and then the power-ups have to wait.
    if (IsTurn(GameStatus::WAITING_INPUT)) UiUtils::EnablePowerUpButtons();
    isActive = isVisible = true;
}

void InGameMenu::OnMenuWillDisappear() {
    isActive = isVisible = false;
    Menu::OnMenuWillDisappear();
    powerUpManager->ForceCloseToolTips();
}

bool InGameMenu::HandleBackButton() {
    Pause();
    return true;
}

// Between the attacks a hint takes the button's place, and whoever drags from there aims.
void InGameMenu::ShowAttack(bool runs) {
    EndAttackButton->Object().SetActive(runs);
    // Three states come out of this: the button during an attack, the hint between attacks, and
    // neither of them once the stage is over.
    IdleContainer->SetActive(!runs && !IsStageOver());
}

bool InGameMenu::MayBeCovered() const { return Manager().ActiveMenu() == this && !IsStageOver(); }

void InGameMenu::Pause() {
    if (!isVisible || !MayBeCovered()) return;
    PlayTap();
    AnalyticsUtils::SendUIEvent("pause", "ingame_menu");
    Manager().PresentMenu(MenuType::Pause);
}

void InGameMenu::OpenStore() {
    if (!isActive || !MayBeCovered()) return;
    PlayTap();
    Manager().PresentMenu(MenuType::Store);
    AnalyticsUtils::SendUIEvent("diamond_store", "ingame_menu");
    AnalyticsUtils::SendStoreFunnelEvent("store_open", "ingame_menu");
}

void InGameMenu::CancelAttack() {
    // A tap can arrive when the attack has just ended; without this check it would request a
    // recall with no volley under way.
    if (!IsTurn(GameStatus::PLAYER_ATTACKING)) return;
    Pools& pools = Pools::sharedInstance();
    Recall::Request(pools);
    // Fast forward is switched off together with the recall, so that it does not carry on after
    // the cancelled attack.
    pools.game->EnableFastForward(false);
    GameServices::GetAudioService().PlayEffect("cancelattack");
}

}  // namespace ZazaVediv::Plonko
