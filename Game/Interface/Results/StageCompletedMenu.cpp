/*
 * Opens the chest just won on the victory screen, then offers going home, sharing or a video for
 * extra gold. The flag _isOpen ties the steps together: it follows the buttons, so it is true once
 * the show has settled, and a trip to the share screen then neither replays nor clears the show.
 * GoHome resets it, so the next victory starts afresh. The bonus is worked out from a copy of the
 * chest, as Pay has taken the chest out of the player's record.
 */
#include "Game/Interface/Results/StageCompletedMenu.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/RewardedOffer.h"
#include "Game/Interface/Taps.h"
#include "Game/Main.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using MenuSystem::MenuType;

namespace {

constexpr RewardedOffer kBonus{RewardedSurfaces::RewardMultiplier, "reward_double", "stage_completed",
                               "extra_gold_rewarded"};

void NoteNewUnit(bool isNew) { GameServices::GetDB().SetBool("has_new_spell", isNew, true); }

}  // namespace

void StageCompletedMenu::OnStart() {
    OnTap(*this, {HomeButtonStageCompleted}, &StageCompletedMenu::GoHome);
    OnTap(*this, {ShareButton}, &StageCompletedMenu::Share);
    OnTap(*this, {WatchRewardedButton}, &StageCompletedMenu::WatchVideo);
}

void StageCompletedMenu::OnMenuWillAppear() {
    // Back from sharing: the show is left out, since it would begin again and hide the buttons.
    if (_isOpen) return Menu::OnMenuWillAppear();
    NoteNewUnit(false);
    Object().SetActive(true);  // at once instead of bit by bit, for the scenery changes behind it
    ChestOpeningMenu::OnMenuWillAppear();
    kBonus.Announce();
}

void StageCompletedMenu::OnMenuWillDisappear() {
    // From sharing it comes back as it was, from the village as that of the next victory.
    _isOpen = _isOpen && Manager().ActiveMenu()->Type() != MenuType::Main;
    // Only the plain menu step, so counters, orb and purses stay as they are for the return.
    if (_isOpen) return Menu::OnMenuWillDisappear();
    ChestOpeningMenu::OnMenuWillDisappear();
    NoteNewUnit(false);
}

std::optional<ChestOpeningMenu::Content> StageCompletedMenu::OpenChest() {
    const auto chest = PlayerUtils::GetLastChest();
    // Whoever comes back while it was opening has been paid, and older chests have to wait in the treasury.
    if (!chest || !chest->hasKey) return {};
    _chest = *chest;
    const Content content = Pay(*chest, "end");
    if (content.unit) {
        NoteNewUnit(true);
        TutorialController::context.AddTrigger("orb_gained");
    }
    ShowContent(*chest);
    return content;
}

void StageCompletedMenu::ShowButtons(bool shown) {
    HomeButtonStageCompleted->Object().SetActive(shown);
    ShareButton->Object().SetActive(shown);
    // False while the show runs, true when the buttons come, whether or not there was a chest to
    // pay.
    _isOpen = shown;
}

void StageCompletedMenu::OnCoinsSeen() {
    // May run many times for one victory: for each coin that turns, on a skip and from GoHome.
    if (PlayerUtils::GetCurrentStage() == 2) TutorialController::context.AddTrigger("first_stage_completed");
}

void StageCompletedMenu::GoHome() {
    _isOpen = false;
    // For a player who leaves before the first coin has turned.
    OnCoinsSeen();
    PlayTap();
    Main::Instance().ToggleVillage(true);
    Manager().PresentMenu(MenuType::Main);
}

void StageCompletedMenu::Share() {
    AnalyticsUtils::SendUIEvent("share_open", "stage_completed");
    PlayTap();
    GameServices::GetDB().SetString("sharescreen", "stagecomplete", true);
    Manager().PresentMenu(MenuType::Share);
}

void StageCompletedMenu::WatchVideo() {
    UiUtils::UpdateRewardedStatus(false);
    kBonus.Take([this] { EarnBonus(); });
}

void StageCompletedMenu::EarnBonus() {
    // Whole gold only: a chest of 125 gives 62.
    const int bonus = _chest.softCurrency / 2;
    PlayerUtils::EarnCurrency(bonus, Currency::Soft, true);
    AnalyticsUtils::SendEconEarnEvent("rewarded", _chest.earnedStage, Currency::Soft, bonus);
    GoHome();

    // The village counts up what is in the purse already.
    const auto show = [](float awaited) {
        // If the purse holds 1000 after a bonus of 62, the text runs from 938 to 1000.
        const int gold = PlayerUtils::GetCurrency(Currency::Soft) - Engine::TruncateTo<int>(awaited);
        WriteUi({{"player.softCurrency", gold}});
    };
    // Not tracked, so EndShow does not cancel it and a tap does not complete it.
    Engine::Tween::Value(this, static_cast<float>(bonus), 0, 1, show).Ease(Engine::Ease::InOutQuad).IgnoreTimeScale();
}

}  // namespace ZazaVediv::Plonko
