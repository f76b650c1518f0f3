/*
 * Answers which heroes the player has, which of them may be upgraded, and carries the upgrades
 * out. The list lives in the game's state, and the lookups filter or search it while sharing the
 * same hero objects, so a change through a returned pointer changes the game's hero. The magic
 * well's tier decides both unlocking and the level cap. Heroes are stored under a key of their
 * own, apart from the player's record.
 */
#include "Game/Player/HeroUnitUtils.h"

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Records/Json.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Game/Core/GameServices.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/HeroUnitFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsValues.h"

namespace ZazaVediv::Plonko::HeroUnitUtils {
namespace {

const std::string kKey = "heroUnits";

const MagicWellData& Well() { return PlayerUtils::GetGame().player.commander.magicWell; }

template <class Wanted>
HeroUnits HeroesThat(Wanted wanted) {
    HeroUnits heroes;
    // Copies the pointers, not the heroes. Each entry is dereferenced, so the list must hold no
    // null.
    std::ranges::copy_if(GetHeroUnits(), std::back_inserter(heroes), [&](const auto& hero) { return wanted(*hero); });
    return heroes;
}

bool IsUnlocked(const HeroUnitData& hero) { return hero.unlockLevel <= Well().currentTier; }

}  // namespace

// Must not call GetHeroUnits: GameFactory::Create runs this while the game's state is still being
// built. The default list is not stored here.
HeroUnits Load() {
    auto heroes = Framework::StoredRecord::FindOrTell(GameServices::GetDB(), kKey, HeroUnitFactory::LoadFromSavedData);
    if (heroes) return std::move(*heroes);
    Engine::Log::Plain("Creating default hero units");
    return HeroUnitFactory::CreateDefault();
}

void Save(const HeroUnits& heroUnits) { GameServices::GetDB().SetString(kKey, Engine::ToJson(heroUnits), true); }

const HeroUnits& GetHeroUnits() { return PlayerUtils::GetGame().heroUnits; }

HeroUnits GetHeroUnitsOfType(HeroUnitType row) {
    return HeroesThat([row](const HeroUnitData& hero) { return hero.heroUnitType == row; });
}

HeroUnits GetUnlockedHeroUnits() { return HeroesThat(IsUnlocked); }

HeroUnits GetUnlockedHeroUnitsOfType(HeroUnitType row) {
    return HeroesThat([row](const HeroUnitData& hero) { return hero.heroUnitType == row && IsUnlocked(hero); });
}

std::shared_ptr<HeroUnitData> GetHeroUnitOfType(HeroType type) {
    const auto found = std::ranges::find(GetHeroUnits(), type, &HeroUnitData::heroType);
    if (found == GetHeroUnits().end()) throw Engine::InvalidOperation("there is no hero " + Engine::EnumName(type));
    return *found;
}

std::shared_ptr<HeroUnitData> GetUnlockedHero() {
    // Looks for an exact match with the tier, so heroes of earlier tiers do not count and a tier
    // that brings none gives nullptr.
    const auto found = std::ranges::find(GetHeroUnits(), Well().currentTier, &HeroUnitData::unlockLevel);
    return found == GetHeroUnits().end() ? nullptr : *found;
}

UpgradeInfo CanUpgradeHeroUnit(const HeroUnitData& hero) {
    // A hero may have one level in the tier that brings it and one more for each tier after:
    // unlocked at 3 with the well at 5, the cap is 5 - 3 + 1 = 3. Below 1 the hero is still
    // locked.
    const int cap = Well().currentTier - hero.unlockLevel + 1;
    if (cap < 1) return UpgradeInfo::NOT_YET_UNLOCKED;
    if (hero.level == cap && Well().maxLevel == Well().currentTier) return UpgradeInfo::MAX_LEVEL;
    if (hero.level >= cap) return UpgradeInfo::INSUFFICIENT_LEVEL;
    return PlayerUtils::HasEnoughCurrency(hero.UpgradeCost(), Currency::Soft) ? UpgradeInfo::AVAILABLE
                                                                              : UpgradeInfo::INSUFFICIENT_CURRENCY;
}

void UpgradeHeroUnit(const HeroUnitData& hero) {
    HeroUnitData& own = *GetHeroUnitOfType(hero.heroType);
    // Read once before the level rises, so that payment and report carry the same price.
    const int cost = own.UpgradeCost();
    PlayerUtils::SpendCurrency(cost, Currency::Soft);
    AnalyticsUtils::SendEconSpendEvent("upgrade", own.id, own.level + 1, Currency::Soft, cost);
    ++own.level;
    // SpendCurrency writes the player's record, which does not hold the heroes, so they need this
    // write.
    Save(GetHeroUnits());
    PlayerUtils::UpdateContext();
}

void OnboardHeroUnits() {
    // One below the cap: with the well at 4, a hero unlocked at 2 gets level 2 of 3.
    for (const auto& hero : GetUnlockedHeroUnits()) hero->level = Well().currentTier - hero->unlockLevel;
    PlayerUtils::UpdateContext();
    Save(GetHeroUnits());
}

}  // namespace ZazaVediv::Plonko::HeroUnitUtils
