#pragma once

namespace ZazaVediv::Plonko {

enum class UnitType;

// Whether something can be upgraded, and why not. TICKET_PASS: there is too little gold, but a tutorial's ticket allows
// it.
enum class UpgradeInfo {
    AVAILABLE,
    INSUFFICIENT_LEVEL,
    INSUFFICIENT_CURRENCY,
    MAX_LEVEL,
    NOT_YET_UNLOCKED,
    TICKET_PASS
};

// Upgrades of the buildings and the army's rows, paid in gold. Those that answer tell whether they took place.
namespace PlayerUtils {

int GetWallLevel();
int GetForgeLevel();
int GetBarracksLevel();
int GetMagicWellLevel();

UpgradeInfo CanUpgradeWall();
// With a ticket it costs all the gold there is.
bool UpgradeWall();

UpgradeInfo CanUpgradeForge();
bool UpgradeForge();

// Whether either row can be paid for.
bool CanUpgradeBarracks();
UpgradeInfo CanUpgradeUnits(UnitType row);
// What it costs to raise every unit of the row by one level.
int GetUnitsUpgradeCost(UnitType row);
// The caller has seen before that the row is AVAILABLE or has a TICKET_PASS.
void UpgradeUnits(UnitType row);

UpgradeInfo CanUpgradeMagicWell();
bool UpgradeMagicWell();
bool CanUnlockMagicWell();
void UnlockMagicWell();
// Gives the well a tier that fits the commander, for players who had none when they should have.
void OnboardMagicWell();

}  // namespace PlayerUtils
}  // namespace ZazaVediv::Plonko
