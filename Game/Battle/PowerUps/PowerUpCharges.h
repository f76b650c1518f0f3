#pragma once

// The power-ups of the stage being played: damage of one strike, and the charges that are left.
namespace ZazaVediv::Plonko::StageUtils {

int GetMeteorStrikeDamage();
int GetLightningStrikeDamage();
bool CanCastMeteorStrike();
bool CanCastLightningStrike();
int GetUseableMeteorCount();
int GetUseableLightningCount();
void ReduceUseableMeteor();
void ReduceUseableLightning();
// Both write the "ui" values that show them.
void UpdateUseablePowerUpCounts();
void UpdatePowerUpsDamage();

}  // namespace ZazaVediv::Plonko::StageUtils
