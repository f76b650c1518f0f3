/*
 * Works out what an average play of each stage pays and how much health its monsters have, then
 * compares each of the first 1000 stages with the one before. Monsters turns a stage's waves into
 * expected counts, Stage multiplies them by the values from EnemyFactory, and the test keeps the
 * growth within limits. Nothing is drawn at random, so the result is the same in each run.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <string>

#include "Game/Stage/EnemyFactory.h"
#include "Game/Stage/StageFactory.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

double Mean(const DistributedRandom& count) {
    double mean = 0;
    // The ratios are percentages, and the first belongs to a count of one: {50, 50} gives 0.5 * 1
    // + 0.5 * 2 = 1.5.
    for (size_t i = 0; i < count.ratios.size(); ++i) mean += static_cast<double>(i + 1) * count.ratios[i] / 100;
    return mean;
}

// How many monsters of each kind come in a stage on average.
std::map<std::string, double> Monsters(const StageData& stage) {
    static const std::string kKinds[] = {"", "standard", "strong", "superstrong"};
    std::map<std::string, double> monsters;
    for (int wave = 0; wave < static_cast<int>(stage.waves.size()); ++wave) {
        if (wave == stage.waveCount) break;
        // Kind 0 is an empty place. It adds nothing but still makes an entry with an empty name,
        // which Stage has to skip.
        for (const int kind : stage.waves[wave]) monsters[kKinds[kind]] += kind > 0;
    }
    if (!stage.waves.empty()) return monsters;

    const auto contains = [](const std::vector<int>& waves, int wave) {
        return std::ranges::find(waves, wave) != waves.end();
    };
    const auto add = [&](const std::string& kind, double share) {
        monsters[kind] += share * Mean(stage.enemyCounts.at(kind));
    };
    for (int wave = 1; wave <= stage.waveCount; ++wave) {
        // The wave just before a boss counts as empty.
        if (contains(stage.superStrongEnemySpawnWaves, wave + 1)) continue;
        const bool hasBoss = contains(stage.superStrongEnemySpawnWaves, wave);
        const double strong = contains(stage.strongEnemySpawnWaves, wave) ? stage.strongSpawnChance / 100 : 0;
        if (hasBoss) add("superstrong", 1);
        else add("strong", strong), add("standard", 1 - strong);
    }
    return monsters;
}

// What a stage pays, and what its monsters endure.
struct Stage {
    explicit Stage(int number) {
        for (const auto& [kind, count] : Monsters(StageFactory::CreateStage(number))) {
            if (kind.empty()) continue;
            const EnemyData enemy = EnemyFactory::CreateForStage(number, kind);
            gold += count * enemy.currencyReward;
            health += count * enemy.health;
            healthOf[kind] = enemy.health;
        }
    }
    double gold = 0, health = 0;
    std::map<std::string, int> healthOf;
};

}  // namespace

// A player who gets on never earns less, and never meets a sudden wall.
TEST(StageGrowthTest, EveryStagePaysAndEnduresALittleMoreThanTheOneBefore) {
    TestGame world;
    Stage last(1);
    for (int number = 2; number <= 1000; ++number) {
        SCOPED_TRACE("stage " + std::to_string(number));
        const Stage stage(number);
        const bool isEarly = number <= 11;  // the first ones leap, from next to nothing, as the army does
        const double most = isEarly ? 1.75 : 1.3;
        EXPECT_GE(stage.gold, last.gold);
        EXPECT_LE(stage.gold, last.gold * (isEarly ? 1.35 : 1.15));
        EXPECT_GE(stage.health, last.health);
        EXPECT_LE(stage.health, last.health * most);
        for (const auto& [kind, health] : stage.healthOf) {
            // A kind can be absent from the previous stage. Without this line operator[] would
            // insert a health of 0, and the upper limit would fail.
            if (!last.healthOf.contains(kind)) continue;
            EXPECT_GE(health, last.healthOf[kind]) << kind;
            EXPECT_LE(health, last.healthOf[kind] * most) << kind;
        }
        last = stage;
    }
}
