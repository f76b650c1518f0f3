#pragma once

#include <memory>
#include <vector>

#include "Game/Core/HeroUnitData.h"
#include "Game/Core/Upgrades.h"

// The heroes, which the magic well brings and caps.
namespace ZazaVediv::Plonko::HeroUnitUtils {

using HeroUnits = std::vector<std::shared_ptr<HeroUnitData>>;

// In the order of the table.
const HeroUnits& GetHeroUnits();
HeroUnits GetHeroUnitsOfType(HeroUnitType row);

UpgradeInfo CanUpgradeHeroUnit(const HeroUnitData& hero);

}  // namespace ZazaVediv::Plonko::HeroUnitUtils
