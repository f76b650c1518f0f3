/*
 * Wires the magic well's buttons and handles the tap on its upgrade: a refused purchase gives a
 * sound and perhaps the store, a successful one a sound, a hero's popup, the event and a fresh
 * context.
 */
#include "Game/Interface/Village/MagicWellMenu.h"

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/Taps.h"
#include "Game/Interface/Village/HeroInfoPopup.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtilsValues.h"

namespace ZazaVediv::Plonko {

void MagicWellMenu::OnStart() {
    OnTap(*this, {closeButton}, [this] { Close(); });
    OnTap(*this, {upgradeButton}, &MagicWellMenu::Upgrade);
    OnTap(*this, {shareButton}, [this] { Share("academy"); });
}

void MagicWellMenu::Upgrade() {
    ReportTap("upgrade");
    if (!PlayerUtils::UpgradeMagicWell()) {
        GameServices::GetAudioService().PlayEffect("purchasefailed");
        // The reason is asked for after the refusal; one other than missing currency does not lead
        // to the store.
        if (PlayerUtils::CanUpgradeMagicWell() == UpgradeInfo::INSUFFICIENT_CURRENCY) OpenStore();
        return;
    }
    GameServices::GetAudioService().PlayEffect("purchasesuccessful");
    const auto hero = HeroUnitUtils::GetUnlockedHero();
    // A running tutorial keeps the popup away even when there is a hero to show.
    if (hero && !MainMenu::IsTutorialRunning()) HeroInfoPopup::Instance().OpenPopup(*hero);
    OnUpgrade.Raise();
    PlayerUtils::UpdateContext();
}

}  // namespace ZazaVediv::Plonko
