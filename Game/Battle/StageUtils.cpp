#include "Game/Battle/StageUtils.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Stage/EnemyFactory.h"

namespace ZazaVediv::Plonko::StageUtils {
namespace {

int upcomingRangedEnemyDamage = 0;

HeroUsageData& UsageOf(const std::string& id, int level) {
    return Stage().heroUsage.try_emplace(id, HeroUsageData{.level = level}).first->second;
}

// Very high stages fill an int.
void Grow(int& sum, int amount) { sum = Engine::Sum(sum, amount); }

bool Contains(const std::vector<int>& waves, int wave) { return std::ranges::find(waves, wave) != waves.end(); }

// What an enemy of that kind pays, growth with the stage left aside.
float Reward(std::string_view type) {
    const auto& enemies = EnemyFactory::GetEnemySet(EnemyDifficulty::Default);
    return static_cast<float>(EnemyFactory::GetEnemy(enemies, type).currencyReward);
}

// How many enemies of that kind a wave brings, in the middle between fewest and most.
float MeanCount(const StageData& stage, const std::string& type) {
    const auto count = stage.enemyCounts.find(type);
    if (count == stage.enemyCounts.end()) return 3;
    return static_cast<float>(count->second.Min() + count->second.Max()) * 0.5f;
}

float FixedWavesGold(const StageData& stage, const char* bossType) {
    float gold = 0;
    for (size_t wave = stage.currentWaveIndex; wave < stage.waves.size(); ++wave) {
        for (const int enemy : stage.waves[wave]) {
            if (enemy == 1) gold += Reward("standard");
            if (enemy == 2) gold += Reward("strong");
            if (enemy == 3) gold += Reward(bossType);
        }
    }
    return gold;
}

float DrawnWavesGold(const StageData& stage) {
    float gold = 0;
    for (int wave = stage.currentWaveIndex + 1; wave <= stage.waveCount; ++wave) {
        if (Contains(stage.superStrongEnemySpawnWaves, wave + 1)) continue;  // nobody comes before a boss
        const char* type = Contains(stage.superStrongEnemySpawnWaves, wave) ? "superstrong"
                           : Contains(stage.strongEnemySpawnWaves, wave)    ? "strong"
                                                                            : "standard";
        gold += MeanCount(stage, type) * Reward(type);
    }
    return gold;
}

// The same for players of the map with regions, where a wave mixes its kinds. Nothing is left to earn at the very end.
float SagaWavesGold(const StageData& stage) {
    const float waves = static_cast<float>(stage.waveCount - stage.currentWaveIndex - 2);
    const float wave = MeanCount(stage, "standard") * (0.75f * Reward("standard") + 0.25f * Reward("shielded"));
    return std::max(0.0f, waves * wave + Reward("boss_shielded"));
}

int Ceiling(float value) { return Engine::TruncateTo<int>(std::ceil(value)); }

}  // namespace

StageData& Stage() { return PlayerUtils::GetGame().Stage(); }

void ListenToStages() {
    static const Engine::Connection listening = GameEvents::OnGameInitializing.Subscribe(nullptr, [](GameData& game) {
        SetCommanderHealth(game.player.commander.wall.health);
        SetInitialArmyDamage(PlayerUtils::GetTotalArmyDamage());
        upcomingRangedEnemyDamage = 0;  // shots of an earlier stage hit nothing
        UpdateUseablePowerUpCounts();
    });
}

int GetStage() { return Stage().level; }
int GetStageIndex() { return Stage().index; }
int GetChestWave() { return Stage().chestWave; }
int GetLastWavePlayed() { return PlayerUtils::GetGame().world ? Stage().currentWaveIndex : 0; }

bool IsBossWave(int wave) {
    constexpr int kBoss = 3;  // in the fixed waves
    const StageData& stage = Stage();
    if (wave < 1 || wave > stage.waveCount) return false;
    const auto isNamed = [&](int other) { return Contains(stage.superStrongEnemySpawnWaves, other); };
    // Nobody comes before a wave that is named, so of several in a row only the last one brings him.
    if (stage.waves.empty()) return isNamed(wave) && !isNamed(wave + 1);
    return Contains(stage.waves.at(wave - 1), kBoss);
}

float GetStageTimeElapsed() { return Stage().duration; }
void AddStageTimeElapsed(float seconds) { Stage().duration += seconds; }

float GetAverageAttackDuration() {
    const auto& attacks = Stage().attackDurations;
    if (attacks.empty()) return 0;
    return std::accumulate(attacks.begin(), attacks.end(), 0.0f) / static_cast<float>(attacks.size());
}
float GetMaxAttackDuration() {
    const auto& attacks = Stage().attackDurations;
    return attacks.empty() ? 0 : std::ranges::max(attacks);
}
void AddAttackDuration(float seconds) { Stage().attackDurations.push_back(seconds); }

int GetAttackCount() { return Stage().attackCount; }
void IncreaseAttackCount() { ++Stage().attackCount; }
int GetHitCount() { return Stage().hitCount; }
void IncreaseHitCount() { ++Stage().hitCount; }
int GetFastForwardUsed() { return Stage().fastForwardUsed; }
void IncreaseFastForwardUsed() { ++Stage().fastForwardUsed; }
int GetCancelAttackUsed() { return Stage().cancelAttackUsed; }
void IncreaseCancelAttackUsed() { ++Stage().cancelAttackUsed; }
int GetEnemyKilled() { return Stage().enemiesKilled; }
void IncreaseEnemyKilled() { ++Stage().enemiesKilled; }

int GetGoldEarned() { return Stage().goldEarned; }
void AddGoldEarned(int gold) { Grow(Stage().goldEarned, gold); }
int GetDiamondEarned() { return Stage().diamondEarned; }
void AddDiamondEarned(int diamonds) { Grow(Stage().diamondEarned, diamonds); }
int GetGoldSpend() { return Stage().goldSpent; }
void AddGoldSpend(int gold) { Grow(Stage().goldSpent, gold); }
int GetXpEarned() { return Stage().xpEarned; }
void AddXpEarned(int experience) { Grow(Stage().xpEarned, experience); }
int GetDamageTaken() { return Stage().damageTaken; }
void AddDamageTaken(int damage) { Grow(Stage().damageTaken, damage); }
int GetDamageDealt() { return Stage().damageDealt; }
void AddDamageDealt(int damage) { Grow(Stage().damageDealt, damage); }

int GetInitialArmyDamage() { return Stage().initialTotalUnitDamage; }
void SetInitialArmyDamage(int damage) { Stage().initialTotalUnitDamage = damage; }
int GetFinalArmyDamage() { return PlayerUtils::GetTotalArmyDamage(); }
int GetCommanderHealth() { return Stage().commanderHealth; }
void SetCommanderHealth(int health) { Stage().commanderHealth = health; }
int GetDeathWave() { return Stage().deathWave; }
void SetDeathWave(int wave) { Stage().deathWave = wave; }

const std::map<std::string, int>& GetUsedPowerUps() { return Stage().powerUpCounts; }
void UsePowerUp(const std::string& id) { ++Stage().powerUpCounts[id]; }

const std::map<std::string, HeroUsageData>& GetUsedHeroes() { return Stage().heroUsage; }
void UseHeroUnit(const std::string& id, int level) { ++UsageOf(id, level).moves; }
void GiveDamageWithHeroUnit(const std::string& id, int level, int damage) {
    HeroUsageData& usage = UsageOf(id, level);
    ++usage.hits;
    Grow(usage.damage, damage);
}

const std::map<std::string, int>& GetEnemyDamages() { return Stage().enemyDamages; }
void GiveDamageWithEnemies(std::string_view type, int damage) {
    Grow(Stage().enemyDamages[std::string(GetAnalyticsIdOfEnemy(type))], damage);
}

std::string_view GetAnalyticsIdOfEnemy(std::string_view type) {
    static constexpr std::pair<std::string_view, std::string_view> ids[] = {
        {"standard", "std"}, {"strong", "str"}, {"fast", "fst"},        {"ghost", "gst"},
        {"shielded", "shl"}, {"ranged", "arc"}, {"regenerator", "rgn"}, {"projectile", "arw"},
    };
    const auto found = std::ranges::find(ids, type, &std::pair<std::string_view, std::string_view>::first);
    return found == std::end(ids) ? "" : found->second;
}

int UpcomingRangedEnemyDamage() { return upcomingRangedEnemyDamage; }
void AddRangedEnemyDamageToHappen(int damage) { upcomingRangedEnemyDamage += damage; }

bool IsChestDropped() { return Stage().isChestDropped; }
void SetChestDropped(bool value) { Stage().isChestDropped = value; }

void DropChest(int gold, int diamonds, int earnedStage) {
    Stage().isChestDropped = true;
    Stage().chest = {.earnedStage = earnedStage, .softCurrency = gold, .hardCurrency = diamonds};
}

void AddSoftCurrencyToChest(int liveEnemyReward) {
    if (!IsChestDropped()) return;
    const int gold = Engine::Sum(Engine::Sum(GetGoldEarned(), liveEnemyReward), GetPossibleGold());
    Stage().chest.value().softCurrency = gold;
}

int GetPossibleGold() {
    const StageData& stage = Stage();
    const bool hasSagaMap = GameServices::GetDB().GetString("sagamap") == "test";
    if (stage.level <= 10)
        return Engine::RoundTo<int>(FixedWavesGold(stage, hasSagaMap ? "boss_strong" : "superstrong"));
    return Engine::RoundTo<int>(hasSagaMap ? SagaWavesGold(stage) : DrawnWavesGold(stage));
}

void RewardChest() {
    if (IsChestDropped()) PlayerUtils::GiveStageChest(Stage().chest.value(), true);
}
void RewardEventChest() { PlayerUtils::GiveStageChest(Stage().chest.value(), false); }

bool IsKeyDropped() { return Stage().isKeyDropped; }
void GiveKey() { Stage().isKeyDropped = true; }
bool IsKeyAnimationFinished() { return Stage().isKeyAnimationFinished; }
void KeyAnimationFinished() { Stage().isKeyAnimationFinished = true; }

int GetMeteorStrikeDamage() {
    const int half = Ceiling(0.5f * static_cast<float>(PlayerUtils::GetEnemyTypeHealth("strong")));
    return std::max(half, PlayerUtils::GetEnemyTypeHealth("standard"));
}
int GetLightningStrikeDamage() { return Ceiling(static_cast<float>(PlayerUtils::GetEnemyTypeHealth("standard")) / 3); }

bool CanCastMeteorStrike() { return PlayerUtils::GetGame().world && GetUseableMeteorCount() > 0; }
bool CanCastLightningStrike() { return PlayerUtils::GetGame().world && GetUseableLightningCount() > 0; }
int GetUseableMeteorCount() { return Stage().useableMeteorPowerUp; }
int GetUseableLightningCount() { return Stage().useableLightningPowerUp; }
void ReduceUseableMeteor() { Engine::Log::Plain("ReduceUseableMeteor{0}", --Stage().useableMeteorPowerUp); }
void ReduceUseableLightning() { Engine::Log::Plain("ReduceUseableLightning{0}", --Stage().useableLightningPowerUp); }

void UpdateUseablePowerUpCounts() {
    WriteUi({{"lightning.count", GetUseableLightningCount()}, {"meteor.count", GetUseableMeteorCount()}}, "powerup.");
}

void UpdatePowerUpsDamage() {
    WriteUi({{"lightning.damage", GetLightningStrikeDamage()}, {"meteor.damage", GetMeteorStrikeDamage()}}, "powerup.");
}

}  // namespace ZazaVediv::Plonko::StageUtils
