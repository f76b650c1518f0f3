/*
 * Opens one chest for the show that ChestOpeningMenu runs, which calls OpenChest as the screen
 * appears and animates whatever it returns. For a treasury chest the price goes first, then the
 * content is paid and saved, then the chest service and the counters follow. The gift chest shares
 * the button and its tap wiring, but pays gold by the current stage and leaves the player's chest
 * record alone.
 */
#include "Game/Interface/Results/ChestOpenPopUp.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Main.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

void ChestOpenPopUp::OnStart() { OnTap(*this, {OkButton}, &ChestOpenPopUp::OnOkButtonClicked); }

std::optional<ChestOpeningMenu::Content> ChestOpenPopUp::OpenChest() {
    const auto chest = PlayerUtils::GetFirstChest();
    // Taken out before the check, so a price belongs to one opening only and is dropped unpaid
    // when there is no chest.
    const auto pay = std::exchange(_pay, nullptr);
    if (!chest) return {};
    pay();
    ShowPurse(Currency::Hard);  // what the price has left
    GameServices::GetAudioService().PlayEffect("chestdropped");
    // ChestPopUp stores this flag; here it only names the way of opening in the analytics event.
    const bool isPaid = GameServices::GetDB().GetBool("openedWithHardCurrency", false);
    const Content content = Pay(*chest, isPaid ? "diamond" : "time");
    ChestService::Instance().OpenChest();
    ShowContent(*chest);
    return content;
}

void ChestOpenPopUp::ShowButtons(bool shown) { OkButton->Object().SetActive(shown); }

void ChestOpenPopUp::OnMenuWillDisappear() {
    ChestOpeningMenu::OnMenuWillDisappear();
    ChestService::Instance().CheckChestState();
}

void ChestOpenPopUp::OnOkButtonClicked() {
    UiUtils::UpdateNoChestContainerContext(true);
    PlayTap();
    // The opened chest has left the record by now, so zero means it was the last one.
    if (PlayerUtils::GetChestCount() == 0 || PlayerUtils::GetStars() == 5) {
        Main::Instance().ShowMenuWithCloudAnimation(MenuSystem::MenuType::Main, nullptr);
    }
    Manager().Pop();  // after the clouds have begun, so that no lesson begins
}

std::optional<ChestOpeningMenu::Content> GiftChestOpenPopUp::OpenChest() {
    const int stage = PlayerUtils::GetCurrentStage(), gold = CalcUtils::GetGiftChestCoin(stage);
    GameServices::GetAudioService().PlayEffect("chestdropped");
    PlayerUtils::EarnCurrency(gold, Currency::Soft, true);
    AnalyticsUtils::SendChestOpenEvent("gift", gold, 0, 0, 0, UnitType::Frontline);
    AnalyticsUtils::SendEconEarnEvent("gift", stage, Currency::Soft, gold);
    UiUtils::UpdateChestOpenPopupContext(gold);
    UiUtils::UpdateContext();
    // No unit is set, so no orb appears, and the diamonds stay at 0.
    return Content{.gold = gold};
}

void GiftChestOpenPopUp::OnOkButtonClicked() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
