/*
 * Wires the wall menu's buttons, refreshes the context on each appearance and answers an upgrade
 * with a sound or the way to the store.
 */
#include "Game/Interface/Village/WallMenu.h"

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/PlayerUtilsValues.h"

namespace ZazaVediv::Plonko {

void WallMenu::OnStart() {
    OnTap(*this, {WallCloseButton}, [this] { Close(); });
    OnTap(*this, {WallBuyButton}, &WallMenu::Upgrade);
}

void WallMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    PlayerUtils::UpdateContext();
}

void WallMenu::Upgrade() {
    ReportTap("upgrade");
    const bool isUpgraded = PlayerUtils::UpgradeWall();
    GameServices::GetAudioService().PlayEffect(isUpgraded ? "purchasesuccessful" : "purchasefailed");
    // The reason is asked for after a failure; one other than missing currency ends with the
    // sound.
    if (!isUpgraded && PlayerUtils::CanUpgradeWall() == UpgradeInfo::INSUFFICIENT_CURRENCY) OpenStore();
}

}  // namespace ZazaVediv::Plonko
