/*
 * Answers taps on a hero's card, either with the popup or with an upgrade. Both rely on the base
 * class to call them only with a hero, and so use it without a check.
 */
#include "Game/Interface/Village/HeroUnitButtons.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/Village/BuildingMenu.h"
#include "Game/Interface/Village/HeroInfoPopup.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtilsValues.h"

namespace ZazaVediv::Plonko {

void HeroUnitInfoButton::OnClick() {
    HeroInfoPopup::Instance().OpenPopup(*heroUnitData);
    AnalyticsUtils::SendUIEvent("hero_unit_info", "magic_well");
}

void HeroUnitUpgradeButton::OnClick() {
    const UpgradeInfo info = HeroUnitUtils::CanUpgradeHeroUnit(*heroUnitData);
    if (info == UpgradeInfo::AVAILABLE) {
        HeroUnitUtils::UpgradeHeroUnit(*heroUnitData);
        GameServices::GetAudioService().PlayEffect("purchasesuccessful");
        AnalyticsUtils::SendUIEvent("buy", "magic_well");
    } else if (info == UpgradeInfo::INSUFFICIENT_CURRENCY) {
        GameServices::GetAudioService().PlayEffect("purchasefailed");
        // The card has to lie within a BuildingMenu, which opens the store. While a tutorial runs
        // there is only the sound, and the player stays on this screen.
        if (!MainMenu::IsTutorialRunning()) Object().GetInParents<BuildingMenu>()->OpenStore();
    }
    // Runs whatever the check answered, after any upgrade has been made.
    PlayerUtils::UpdateContext();
}

}  // namespace ZazaVediv::Plonko
