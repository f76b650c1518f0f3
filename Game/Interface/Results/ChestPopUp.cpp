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

// Tutorials may wait for the popup to be seen.
void ChestPopUp::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    TutorialController::context.AddTrigger("chest_popup_visible");
}

void ChestPopUp::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    TutorialController::context.RemoveTrigger("chest_popup_visible");
}

// Paid as the chest opens: until then the player may change his mind, and a second tap costs nothing.
void ChestPopUp::Open(int diamonds) {
    auto* opening = dynamic_cast<ChestOpenPopUp*>(Manager().PresentMenu(MenuType::ChestOpenPopUp));
    if (!opening) return;
    opening->PayWith([diamonds] {
        Tickets::Remove(kTicket);
        if (diamonds == 0) return;
        AnalyticsUtils::SendEconSpendEvent("chest", "chest", 0, Currency::Hard, diamonds);
        PlayerUtils::SpendCurrency(diamonds, Currency::Hard);
    });
}

void ChestPopUp::OnOpenButtonClicked() {
    PlayTap();
    NotePaid(false);
    Open(0);
}

void ChestPopUp::OnOpenWithHardCurrencyButtonClicked() {
    if (PlayerUtils::GetChestCount() == 0) return;
    PlayTap();
    const bool isFree = Tickets::Has(kTicket);
    const int price = isFree ? 0 : ChestService::Instance().ChestUnlockCost();
    if (!PlayerUtils::HasEnoughCurrency(price, Currency::Hard)) {
        GameServices::GetAudioService().PlayEffect("purchasefailed");
        Manager().PresentMenu(MenuType::Store);
        AnalyticsUtils::SendUIEvent("upgrade_store", "chest_popup");
        return;
    }
    NotePaid(true);
    Open(price);
}

void ChestPopUp::OnWatchRewardedButtonClicked() {
    kOpening.Take([this] {
        PlayTap();
        ChestService::Instance().UnlockNow();  // whatever becomes of the program until the chest opens
        Open(0);
    });
}

void ChestPopUp::OnCloseButtonClicked() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
