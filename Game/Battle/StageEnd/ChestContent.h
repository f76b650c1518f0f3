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
// Gives the player the chest that dropped, if one did. Once.
void RewardChest();
void RewardEventChest();

// Writes a caught chest down, with the gold that it holds by now, in case the program ends before the stage does.
void KeepChest(Pool& pool);
// The stage ends: the chest gets its gold, and the player the chest.
void GiveChest(Pool& pool);
// The same for a stage that is left, in whatever way. From the first ones nothing comes along.
void TakeChestAlong(Pool& pool);

}  // namespace StageUtils
}  // namespace ZazaVediv::Plonko
