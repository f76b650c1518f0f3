/*
 * Connects the buttons of the barracks to closing, sharing and upgrading a whole row. An upgrade
 * is checked first, then carried out or answered with the store; the rest comes from BuildingMenu.
 */
#include "Game/Interface/Village/BarracksMenu.h"

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/UnitData.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

void BarracksMenu::OnStart() {
    OnTap(*this, {BarracksCloseButton}, [this] { Close(); });
    OnTap(*this, {UpgradeFrontlineButton}, [this] { UpgradeUnits(UnitType::Frontline); });
    OnTap(*this, {UpgradeBacksideButton}, [this] { UpgradeUnits(UnitType::Backside); });
    OnTap(*this, {shareButton}, [this] { Share("lab"); });
}

void BarracksMenu::OnMenuDidAppear() {
    BuildingMenu::OnMenuDidAppear();
    TutorialController::context.RemoveTrigger("orb_gained");  // here it is
}

void BarracksMenu::UpgradeUnits(UnitType row) {
    // Reported before the check, so taps that lead to no upgrade are counted too.
    ReportTap("upgrade");
    const UpgradeInfo info = PlayerUtils::CanUpgradeUnits(row);
    // Both answers lead to the same upgrade. An answer that is neither of these nor a lack of
    // currency changes nothing.
    if (info == UpgradeInfo::AVAILABLE || info == UpgradeInfo::TICKET_PASS) {
        PlayerUtils::UpgradeUnits(row);
        GameServices::GetAudioService().PlayEffect("purchasesuccessful");
        OnUpgrade.Raise();
    } else if (info == UpgradeInfo::INSUFFICIENT_CURRENCY) {
        OpenStore();
    }
}

}  // namespace ZazaVediv::Plonko
