/*
 * Derives the damage of one strike from the health of enemy types, and reads, spends and publishes
 * the charges kept in the StageData of the stage being played. Spending a charge does not touch
 * the screen, so UpdateUseablePowerUpCounts() has to follow it.
 */
#include "Game/Battle/PowerUps/PowerUpCharges.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Game/Battle/StageUtils.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko::StageUtils {

static int Ceiling(float value) { return Engine::TruncateTo<int>(std::ceil(value)); }

// Half a strong enemy's health, rounded up, but at least a standard one's: 25 and 10 give 13,
// while 15 and 10 give 10.
int GetMeteorStrikeDamage() {
    const int half = Ceiling(0.5f * static_cast<float>(PlayerUtils::GetEnemyTypeHealth("strong")));
    return std::max(half, PlayerUtils::GetEnemyTypeHealth("standard"));
}
int GetLightningStrikeDamage() { return Ceiling(static_cast<float>(PlayerUtils::GetEnemyTypeHealth("standard")) / 3); }

// The world is tested first because the count is read through Stage(), which throws without one.
bool CanCastMeteorStrike() { return PlayerUtils::GetGame().world && GetUseableMeteorCount() > 0; }
bool CanCastLightningStrike() { return PlayerUtils::GetGame().world && GetUseableLightningCount() > 0; }
int GetUseableMeteorCount() { return Stage().useableMeteorPowerUp; }
int GetUseableLightningCount() { return Stage().useableLightningPowerUp; }
// The log call's argument does the spending, so the line can't be dropped as mere logging. Nothing
// stops at zero here: ask CanCastMeteorStrike() first.
void ReduceUseableMeteor() { Engine::Log::Plain("ReduceUseableMeteor{0}", --Stage().useableMeteorPowerUp); }
void ReduceUseableLightning() { Engine::Log::Plain("ReduceUseableLightning{0}", --Stage().useableLightningPowerUp); }

void UpdateUseablePowerUpCounts() {
    WriteUi({{"lightning.count", GetUseableLightningCount()}, {"meteor.count", GetUseableMeteorCount()}}, "powerup.");
}

void UpdatePowerUpsDamage() {
    WriteUi({{"lightning.damage", GetLightningStrikeDamage()}, {"meteor.damage", GetMeteorStrikeDamage()}}, "powerup.");
}

}  // namespace ZazaVediv::Plonko::StageUtils
