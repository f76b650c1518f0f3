#pragma once

namespace ZazaVediv::Plonko {

enum class UnitType;

// Whether something can be upgraded, and why not. A tutorial's ticket lets an upgrade pass that the gold does not
// reach.
enum class UpgradeInfo { AVAILABLE, INSUFFICENT_LEVEL, INSUFFICENT_CURRENCY, MAX_LEVEL, NOT_YET_UNLOCKED, TICKET_PASS };

// Upgrades of the buildings and the army's rows, paid in gold.
namespace PlayerUtils {

int GetWallLevel();
int GetForgeLevel();
int GetBarracksLevel();
int GetMagicWellLevel();

UpgradeInfo CanUpgradeWall();
UpgradeInfo CanUpgradeForge();
UpgradeInfo CanUpgradeUnits(UnitType row);
// What it costs to raise every unit of the row by one level.
int GetUnitsUpgradeCost(UnitType row);
UpgradeInfo CanUpgradeMagicWell();

}  // namespace PlayerUtils
}  // namespace ZazaVediv::Plonko
