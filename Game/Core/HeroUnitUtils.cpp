/*
 * Reads the heroes and the magic well from the current game and keeps no state of its own.
 */
#include "Game/Core/HeroUnitUtils.h"

#include <algorithm>

#include "Game/Core/PlayerUtils.h"

namespace ZazaVediv::Plonko::HeroUnitUtils {

const HeroUnits& GetHeroUnits() { return PlayerUtils::GetGame().heroUnits; }

HeroUnits GetHeroUnitsOfType(HeroUnitType row) {
    HeroUnits heroes;
    // Copies the pointers only: the list belongs to the caller, but a change to a hero in it shows
    // everywhere.
    std::ranges::copy_if(GetHeroUnits(), std::back_inserter(heroes),
                         [row](const auto& hero) { return hero->heroUnitType == row; });
    return heroes;
}

UpgradeInfo CanUpgradeHeroUnit(const HeroUnitData& hero) {
    const MagicWellData& well = PlayerUtils::GetGame().player.commander.magicWell;
    // The tier that unlocks a hero allows level 1 and each further tier one more: unlocked at 3, a
    // well at tier 5 allows level 3.
    const int cap = well.currentTier - hero.unlockLevel + 1;
    if (cap < 1) return UpgradeInfo::NOT_YET_UNLOCKED;
    // Must come before the next check, which would also catch a hero at the cap and hide that the
    // well can rise no further.
    if (hero.level == cap && well.maxLevel == well.currentTier) return UpgradeInfo::MAX_LEVEL;
    if (hero.level >= cap) return UpgradeInfo::INSUFFICENT_LEVEL;
    return PlayerUtils::HasEnoughCurrency(hero.UpgradeCost(), Currency::Soft) ? UpgradeInfo::AVAILABLE
                                                                              : UpgradeInfo::INSUFFICENT_CURRENCY;
}

}  // namespace ZazaVediv::Plonko::HeroUnitUtils
