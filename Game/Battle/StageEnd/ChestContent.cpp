/*
 * Estimates the gold that a stage can still pay, books it into the stage's chest and hands the
 * chest to the player. The chest is an optional value in StageData: DropChest() fills it,
 * KeepChest() refreshes its gold and saves, and GiveChest() refreshes it a last time and empties
 * it. The gold is set anew each time and not added to the old sum, so refreshing it repeatedly
 * does no harm.
 */
#include "Game/Battle/StageEnd/ChestContent.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Numbers.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Core/GameServices.h"
#include "Game/Entities/Matchers.h"
#include "Game/Entities/Pool.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Stage/EnemyFactory.h"
#include "Game/Stage/WaveKind.h"

namespace ZazaVediv::Plonko::StageUtils {
namespace {

// What an enemy of that kind pays, growth with the stage left aside.
float Reward(std::string_view type) {
    const auto& enemies = EnemyFactory::GetEnemySet(EnemyDifficulty::Default);
    return static_cast<float>(EnemyFactory::GetEnemy(enemies, type).currencyReward);
}

// How many enemies of that kind a wave brings, in the middle between fewest and most.
float MeanCount(const StageData& stage, const std::string& type) {
    // A stage that doesn't list the kind counts as bringing 3. Otherwise 2 to 5 enemies give 3.5;
    // the fraction is kept, as rounding waits until GetPossibleGold().
    const auto count = stage.enemyCounts.find(type);
    if (count == stage.enemyCounts.end()) return 3;
    return static_cast<float>(count->second.Min() + count->second.Max()) * 0.5f;
}

// The vector counts from 0, so the current index already points at the next wave: at index 2 of 5
// it adds waves[2] to waves[4]. DrawnWavesGold() counts from 1 and takes the same three as 3 to 5.
float FixedWavesGold(const StageData& stage, const char* bossType) {
    float gold = 0;
    for (size_t wave = stage.currentWaveIndex; wave < stage.waves.size(); ++wave) {
        for (const int enemy : stage.waves[wave]) {
            if (enemy != 0) gold += Reward(EnemyTypeOf(static_cast<WaveKind>(enemy), bossType));
        }
    }
    return gold;
}

float DrawnWavesGold(const StageData& stage) {
    float gold = 0;
    for (int wave = stage.currentWaveIndex + 1; wave <= stage.waveCount; ++wave) {
        const WaveKind kind = KindOfWave(stage, wave);
        if (kind == WaveKind::Empty) continue;
        const std::string type(EnemyTypeOf(kind, "superstrong"));
        gold += MeanCount(stage, type) * Reward(type);
    }
    return gold;
}

// The same for players of the map with regions, where a wave mixes its kinds. Nothing is left to earn at the very end.
float SagaWavesGold(const StageData& stage) {
    // At index 4 of 10 this gives 4 mixed waves, to which the boss is added. Near the end it falls
    // below zero, to -1 at index 9, and takes from the boss's reward; the floor keeps the result
    // from turning negative.
    const float waves = static_cast<float>(stage.waveCount - stage.currentWaveIndex - 2);
    const float wave = MeanCount(stage, "standard") * (0.75f * Reward("standard") + 0.25f * Reward("shielded"));
    return std::max(0.0f, waves * wave + Reward("boss_shielded"));
}

}  // namespace

// The flag outlives the chest: it stays set once RewardChest() has emptied the optional, and
// EndStageSystem still asks for it after that.
void DropChest(int gold, int diamonds, int earnedStage) {
    SetChestDropped(true);
    Stage().chest = {.earnedStage = earnedStage, .softCurrency = gold, .hardCurrency = diamonds};
}

// With 100 earned, living enemies worth 10 and 40 still to come, the chest holds 150. Without a
// chest nothing happens.
void AddSoftCurrencyToChest(int liveEnemyReward) {
    if (!Stage().chest) return;
    Stage().chest->softCurrency = Engine::Sum(Engine::Sum(GetGoldEarned(), liveEnemyReward), GetPossibleGold());
}

int GetPossibleGold() {
    const StageData& stage = Stage();
    const bool hasSagaMap = GameServices::GetDB().GetString("sagamap") == "test";
    if (stage.level <= Constants::NUMBER_OF_FIXED_STAGES) {
        return Engine::RoundTo<int>(FixedWavesGold(stage, hasSagaMap ? "boss_strong" : "superstrong"));
    }
    return Engine::RoundTo<int>(hasSagaMap ? SagaWavesGold(stage) : DrawnWavesGold(stage));
}

void RewardChest() {
    // The chest is taken out of the stage before it is given, so a second call finds none.
    if (const auto chest = std::exchange(Stage().chest, {})) PlayerUtils::GiveStageChest(*chest, true);
}
// Here a chest must be present, since value() throws on an empty optional.
void RewardEventChest() { PlayerUtils::GiveStageChest(std::exchange(Stage().chest, {}).value(), false); }

static void UpdateStageChest(Pool& pool) {
    int reward = 0;
    for (const Entity enemy : pool.GetGroup(GameMatcher::Enemy.NoneOf(GameMatcher::Dead)).GetEntities()) {
        reward = Engine::Sum(reward, enemy.enemy().data.currencyReward);
    }
    AddSoftCurrencyToChest(reward);
}

// Runs on new waves too, when there may be no chest; then nothing is saved.
void KeepChest(Pool& pool) {
    if (!Stage().chest) return;
    UpdateStageChest(pool);
    PlayerUtils::Save();
}

void GiveChest(Pool& pool) {
    // The gold must come first: after RewardChest() there is no chest left to put it into.
    UpdateStageChest(pool);
    RewardChest();
}

void TakeChestAlong(Pool& pool) {
    if (!PlayerUtils::IsInFirstStages()) GiveChest(pool);
}

}  // namespace ZazaVediv::Plonko::StageUtils
