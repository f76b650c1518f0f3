/*
 * Lets the player open a power-up's tooltip and start its strike from there. Buy pays with a
 * ticket or with diamonds, onWatchRewardedButtonClicked with a video, and both end in Strike,
 * which puts the request into the battle's pool and uses up a charge. isToolTipOn is the state
 * that the tooltip's scaling follows. The row looks up PowerUpManager, InGameMenu and MenuManager
 * among its parents without checking the result, so it has to sit below them in the scene.
 */
#include "Game/Interface/Battle/OptimizedPowerUpRow.h"

#include <algorithm>

#include "Engine/Core/Application.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Battle/InGameMenu.h"
#include "Game/Interface/Battle/PowerUpManager.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/MenuType.h"
#include "Game/Interface/RewardedOffer.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/Tickets.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {
namespace {

// By the numbers of the table of power-ups.
constexpr struct {
    // The position in this array is powerUpIdInt, 0 for the meteor and 1 for the lightning. It is
    // used without a range check, so a new power-up needs an entry here before a row may carry its
    // number.
    bool (*hasCharge)();
    void (*useCharge)();
    Entity (Entity::*request)(bool) const;
} kStrikes[] = {
    {StageUtils::CanCastMeteorStrike, StageUtils::ReduceUseableMeteor, &Entity::IsMeteorStrikePowerUp},
    {StageUtils::CanCastLightningStrike, StageUtils::ReduceUseableLightning, &Entity::IsLightningStrikePowerUp},
};

// The tutorials that are about power-ups; during all others they rest.
constexpr std::string_view kTutorials[] = {
    "SpellSystemIntroduction",   "SpellSystemIntroduction2",    "MeteorStrikeIntroduction",
    "MeteorStrikeIntroduction2", "LightningStrikeIntroduction", "LightningStrikeIntroduction2",
    "MeteorBarrageReminder",     "LightningStrikeReminder",
};

// True only while a tutorial runs whose id is missing from the list above. With no tutorial, or
// with "MeteorStrikeIntroduction" active, the answer is false and the power-ups react.
bool IsOtherTutorialActive() {
    const auto& tutorials = GameController::tutorialController;
    if (!tutorials || !tutorials->IsRunning() || !tutorials->ActiveTutorial()) return false;
    return std::ranges::find(kTutorials, tutorials->ActiveTutorial()->id) == std::end(kTutorials);
}

bool IsWaitingForAim() {
    const auto& battle = Pools::sharedInstance().game;
    return battle && Turn::Is(*battle, GameStatus::WAITING_INPUT);
}

// IsWaitingForAim has to come first, because it proves that the battle exists before the pool is
// used.
bool CanStrike() { return IsWaitingForAim() && Pools::sharedInstance().game->GetGroup(GameMatcher::Enemy).Count() > 0; }

}  // namespace

void OptimizedPowerUpRow::OnCreate() {
    // Starting at scale 0 lets the first opening grow from nothing, like the later ones.
    toolTipContainer->SetLocalScale(0);
    toolTipContainer->SetActive(false);
}

void OptimizedPowerUpRow::OnStart() {
    OnTap(*this, {buy}, &OptimizedPowerUpRow::Buy);
    OnTap(*this, {openToolTip}, &OptimizedPowerUpRow::OnPowerUpClicked);
    OnTap(*this, {WatchRewardedButton}, &OptimizedPowerUpRow::onWatchRewardedButtonClicked);
    PlayerUtils::OnStageLevelUp.Subscribe(this, [this] { UpdateUI(); }).Keep();
    // Only currency is watched here, not tickets. That is why ToggleSettings calls ShowPrice again
    // when the tooltip opens.
    PlayerUtils::OnCurrencyChanged.Subscribe(this, [this](Currency, int) { ShowPrice(); }).Keep();
}

void OptimizedPowerUpRow::UpdateUI() {
    const PowerUpFactory& table = PowerUpFactory::Instance();
    openToolTip->Object().SetActive(PlayerUtils::GetCurrentStage() >= table.GetPowerUpUnlockStage(powerUpIdInt));
    cost->text = Engine::Localisation::Number(table.GetPowerUpPrice(powerUpIdInt));
    icon->sprite = table.GetPowerUpVisual(powerUpIdInt);
}

void OptimizedPowerUpRow::ShowPrice() {
    buy->Object().Get<Engine::Image>()->sprite = PlayerUtils::PriceButton(Tickets::Has(powerUp) || IsAffordable());
}

bool OptimizedPowerUpRow::IsAffordable() const {
    return PlayerUtils::HasEnoughCurrency(PowerUpFactory::Instance().GetPowerUpPrice(powerUpIdInt), Currency::Hard);
}

bool OptimizedPowerUpRow::HasCharge() const { return kStrikes[powerUpIdInt].hasCharge(); }

void OptimizedPowerUpRow::SetUsable(bool usable) {
    openToolTip->SetInteractable(usable);
    openToolTip->Object().Get<Engine::Image>()->sprite = PlayerUtils::LargeButton(usable);
    icon->Object().alpha = usable ? 1 : 0.5f;
    // A power-up that is still locked has its button switched off by UpdateUI, so it gets no
    // highlight even when it is usable.
    highLightObject->SetActive(usable && openToolTip->Object().IsActiveSelf());
    cost->Object().SetActive(usable);
}

// The offer

RewardedOffer OptimizedPowerUpRow::Offer() const {
    return {RewardedSurfaces::CastSpell, powerUp, "ingame_menu", powerUp};
}

void OptimizedPowerUpRow::OnPowerUpClicked() {
    if (!IsWaitingForAim() || IsOtherTutorialActive()) return;
    if (isToolTipOn && Engine::Input::IsPressedOn()) return;  // a double-click is no wish to close the offer
    PlayTap();
    ToggleSettings(!isToolTipOn);
    AnalyticsUtils::SendUIEvent(powerUp, "ingame_menu");
    Offer().ReportVisible();
}

void OptimizedPowerUpRow::ToggleSettings(bool open) {
    if (!isToolTipOn && open) {
        // The own flag is still false at this point, so the row skips itself in CloseToolTip and
        // only another open tooltip is closed.
        Object().GetInParents<PowerUpManager>()->CloseTooltips();
        Offer().NotifyPrompt();
    }
    isToolTipOn = open;
    ShowPrice();
    // Needed for closing as well: the container has to stay on while it shrinks, and the end of
    // the scaling switches it off.
    toolTipContainer->SetActive(true);
    ScaleToolTip(0.2f);
}

void OptimizedPowerUpRow::CloseToolTip(float seconds) {
    // Thanks to this check the manager can call every row, and those already closed start no new
    // scaling.
    if (!isToolTipOn) return;
    isToolTipOn = false;
    ScaleToolTip(seconds);
}

// It also moves while the battle stands still.
void OptimizedPowerUpRow::ScaleToolTip(float seconds) {
    const float scale = isToolTipOn ? 1 : 0;
    // The earlier scaling has to stop first, or a quick close after an open would leave two of
    // them working on the same container.
    _scaling.Cancel();
    _scaling = Engine::Tween::Scale(*toolTipContainer, {scale, scale, 1}, seconds);
    _scaling.Ease(Engine::Ease::InOutBounce).IgnoreTimeScale().OnComplete([this] {
        // The flag is read when the scaling ends, not when it starts, so the container ends up in
        // the state that was asked for last.
        toolTipContainer->SetActive(isToolTipOn);
    });
}

// The strike

void OptimizedPowerUpRow::Buy() {
    // Swallows a second tap within 0.1 seconds, which would otherwise pay twice. After a tap at
    // 5.00, one at 5.05 is dropped because 5.00 > 4.95, while one at 5.20 passes because 5.00 is
    // below 5.10.
    if (lastClick > Engine::Time::Now() - 0.1) return;
    lastClick = Engine::Time::Now();
    const int price = PowerUpFactory::Instance().GetPowerUpPrice(powerUpIdInt);
    const bool isFree = Tickets::Has(powerUp);
    // This comes before CanStrike, so a player without ticket and diamonds is led to the store
    // even when no strike is possible just now.
    if (!isFree && !IsAffordable()) {
        if (!Object().GetInParents<InGameMenu>()->MayBeCovered()) return;
        Object().GetInParents<MenuSystem::MenuManager>()->PresentMenu(MenuSystem::MenuType::Store);
        AnalyticsUtils::SendUIEvent("upgrade_store", "ingame_menu");
        return;
    }
    // Has to precede the payment, so that neither a ticket nor diamonds are spent on a strike that
    // cannot happen.
    if (!CanStrike()) return;
    // A ticket goes first, and then the diamonds stay untouched and no spending is reported.
    if (isFree) {
        Tickets::Remove(powerUp);
    } else {
        PlayerUtils::SpendCurrency(price, Currency::Hard);
        const std::string& id = PowerUpFactory::Instance().GetPowerUpId(powerUpIdInt);
        AnalyticsUtils::SendEconSpendEvent("powerup", id, 0, Currency::Hard, price);
    }
    CloseToolTip();
    Strike();
}

void OptimizedPowerUpRow::onWatchRewardedButtonClicked() {
    if (!CanStrike()) return;
    UiUtils::DisablePowerUpButtons();
    const bool isComing = Offer().Take([this] {
        PlayTap();
        Strike();
        // It comes when the card is gone, which the program may not live to see.
        Tickets::SetOwed(powerUp, true);
        // The name is captured as a copy and the row itself is not, so the ticket is cleared even
        // if the row is gone by the next frame.
        Engine::NextFrame([powerUp = powerUp] { Tickets::SetOwed(powerUp, false); });
    });
    // Without an offer on its way no strike will follow to switch the buttons on again, so it is
    // done here.
    if (!isComing) UiUtils::EnablePowerUpButtons();
}

void OptimizedPowerUpRow::Strike() {
    StageUtils::UsePowerUp(PowerUpFactory::Instance().GetPowerUpId(powerUpIdInt));
    const auto& [hasCharge, useCharge, request] = kStrikes[powerUpIdInt];
    (Pools::sharedInstance().game->CreateEntity().*request)(true);
    // Off, charge, on: the order matters. PowerUpManager::EnableButtons only switches on rows that
    // have a charge and leaves the others as they are, so a row that has just used its last one
    // stays off.
    UiUtils::DisablePowerUpButtons();
    useCharge();
    UiUtils::EnablePowerUpButtons();
    StageUtils::UpdateUseablePowerUpCounts();
}

}  // namespace ZazaVediv::Plonko
