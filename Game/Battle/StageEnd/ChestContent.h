#pragma once

namespace ZazaVediv::Plonko {

class Pool;

// What the chest of a stage holds: a few diamonds, and all the gold that the stage could have paid.
namespace StageUtils {

inline constexpr int kDiamondsInChest = 5;

void DropChest(int gold, int diamonds, int earnedStage);
// Its gold: what was earned, what the living enemies are worth, and GetPossibleGold(), that of the waves to come.
void AddSoftCurrencyToChest(int liveEnemyReward);
int GetPossibleGold();
// Gives the player the chest that dropped, if one did.
void RewardChest();
void RewardEventChest();

// The stage ends or is left: the chest gets its gold, and the player the chest.
void GiveChest(Pool& pool);

}  // namespace StageUtils
}  // namespace ZazaVediv::Plonko
