#pragma once

#include <memory>
#include <vector>

#include "Game/Player/HeroUnitData.h"
#include "Game/Player/PlayerUtilsUpgrades.h"

// The heroes. The magic well's tier brings each of them and caps its level. Lists are in the order of the table.
namespace ZazaVediv::Plonko::HeroUnitUtils {

using HeroUnits = std::vector<std::shared_ptr<HeroUnitData>>;

HeroUnits Load();
void Save(const HeroUnits& heroUnits);

const HeroUnits& GetHeroUnits();
HeroUnits GetHeroUnitsOfType(HeroUnitType row);
HeroUnits GetUnlockedHeroUnits();
HeroUnits GetUnlockedHeroUnitsOfType(HeroUnitType row);
// Throws for a kind that the table lacks.
std::shared_ptr<HeroUnitData> GetHeroUnitOfType(HeroType type);
// The hero that the well's present tier has brought, or nullptr.
std::shared_ptr<HeroUnitData> GetUnlockedHero();

UpgradeInfo CanUpgradeHeroUnit(const HeroUnitData& hero);
// Raises the hero by one level. The caller has seen before that it is AVAILABLE.
void UpgradeHeroUnit(const HeroUnitData& hero);
// Brings every unlocked hero close to its cap, for players who had no well when they should have.
void OnboardHeroUnits();

}  // namespace ZazaVediv::Plonko::HeroUnitUtils
