#include "Game/Interface/Results/ChestPopUp.h"

#include "Engine/Loop/Application.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/RewardedOffer.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/AnalyticsUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/GameServices.h"
#include "Game/Services/IAdProvider.h"
#include "Game/Services/IMusicAudio.h"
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

void ChestPopUp::Open() { Manager().PresentMenu(MenuType::ChestOpenPopUp); }

void ChestPopUp::OnOpenButtonClicked() {
    PlayTap();
    NotePaid(false);
    Open();
}

void ChestPopUp::OnOpenWithHardCurrencyButtonClicked() {
    if (PlayerUtils::GetChestCount() == 0) return;
    PlayTap();
    const int price = GameServices::GetChestService().ChestUnlockCost();
    const bool isFree = TutorialController::HasTicket(kTicket);
    if (!isFree && !PlayerUtils::HasEnoughCurrency(price, Currency::Hard)) {
        GameServices::GetAudioService().PlayEffect("purchasefailed");
        Manager().PresentMenu(MenuType::Store);
        AnalyticsUtils::SendUIEvent("upgrade_store", "chest_popup");
        return;
    }
    // The chest opens in the next frame. Whoever closes the program before has paid nothing.
    if (!isFree) {
        Engine::NextFrame([price] {
            AnalyticsUtils::SendEconSpendEvent("chest", "chest", 0, Currency::Hard, price);
            PlayerUtils::SpendCurency(price, Currency::Hard);
        });
    }
    NotePaid(true);
    Open();
    TutorialController::RemoveTicket(kTicket);
}

void ChestPopUp::OnWatchRewardedButtonClicked() {
    kOpening.Take([this] {
        PlayTap();
        Open();
    });
}

void ChestPopUp::OnCloseButtonClicked() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
