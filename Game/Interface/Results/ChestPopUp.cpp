/*
 * Turns the player's choice in the treasury into the presentation of the opening screen. The ways
 * of opening all end in Open, which presents ChestOpenPopUp and hands it a callback with the
 * price, or an empty one when there is nothing to charge. The open and diamond buttons first store
 * a flag that the opening screen reads for its report. A tutorial trigger, set when the popup has
 * appeared and removed as it goes, tells whether the chest is still unlocking.
 */
#include "Game/Interface/Results/ChestPopUp.h"

#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Results/ChestOpenPopUp.h"
#include "Game/Interface/RewardedOffer.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/Tickets.h"
#include "Game/Services/ChestService.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

using MenuSystem::MenuType;

namespace {

constexpr RewardedOffer kOpening{RewardedSurfaces::OpenChest, "chest_open", "chest_popup", "chest_open_rewarded"};
constexpr const char* kTicket = "chest_unlock";

// The report of the opening tells it.
void NotePaid(bool withDiamonds) { GameServices::GetDB().SetBool("openedWithHardCurrency", withDiamonds, true); }

}  // namespace

void ChestPopUp::OnStart() {
    OnTap(*this, {OpenButtonStage}, &ChestPopUp::OnOpenButtonClicked);
    OnTap(*this, {OpenWithHardCurrencyButton}, &ChestPopUp::OnOpenWithHardCurrencyButtonClicked);
    OnTap(*this, {WatchRewardedButton}, &ChestPopUp::OnWatchRewardedButtonClicked);
    OnTap(*this, {OkButtonStage, CancelButtonStage}, &ChestPopUp::OnCloseButtonClicked);
}

void ChestPopUp::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    kOpening.Announce();
}

// Tutorials wait for a chest that diamonds open, not for the popup alone.
void ChestPopUp::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    const bool isLocked = ChestService::Instance().GetChestStatus() == ChestStatus::UNLOCKING;
    TutorialController::context.SetTrigger("locked_chest_visible", isLocked);
}

void ChestPopUp::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    TutorialController::context.RemoveTrigger("locked_chest_visible");
}

// Paid as the chest opens: until then the player may change his mind, and a second tap costs nothing.
void ChestPopUp::Open(Engine::Callback<void()> pay) {
    auto* opening = dynamic_cast<ChestOpenPopUp*>(Manager().PresentMenu(MenuType::ChestOpenPopUp));
    // If no such screen came up, the callback is dropped here and nothing is charged.
    if (opening) opening->PayWith(std::move(pay));
}

void ChestPopUp::OnOpenButtonClicked() {
    PlayTap();
    // The flag is stored, so without this reset the report could repeat that of an earlier opening
    // with diamonds.
    NotePaid(false);
    Open(nullptr);
}

void ChestPopUp::OnOpenWithHardCurrencyButtonClicked() {
    if (PlayerUtils::GetChestCount() == 0) return;
    PlayTap();
    // Ticket and price are settled at the tap and captured by value, so the sum charged later is
    // the one checked here.
    const bool hasTicket = Tickets::Has(kTicket);
    const int price = ChestService::Instance().ChestUnlockCost();
    // A ticket replaces the price altogether, so the purse does not matter then. Without one, 29
    // diamonds against a price of 30 lead to the store.
    if (!hasTicket && !PlayerUtils::HasEnoughCurrency(price, Currency::Hard)) {
        GameServices::GetAudioService().PlayEffect("purchasefailed");
        Manager().PresentMenu(MenuType::Store);
        AnalyticsUtils::SendUIEvent("upgrade_store", "chest_popup");
        return;
    }
    // Set for a ticket too, so such an opening is also reported as "diamond".
    NotePaid(true);
    // Captures no pointer to this popup, so it does not depend on the popup when it runs.
    Open([hasTicket, price] {
        if (hasTicket) return Tickets::Remove(kTicket);
        AnalyticsUtils::SendEconSpendEvent("chest", "chest", 0, Currency::Hard, price);
        PlayerUtils::SpendCurrency(price, Currency::Hard);
    });
}

void ChestPopUp::OnWatchRewardedButtonClicked() {
    kOpening.Take([this] {
        PlayTap();
        ChestService::Instance().UnlockNow();  // whatever becomes of the program until the chest opens
        Open(nullptr);
    });
}

void ChestPopUp::OnCloseButtonClicked() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
