/*
 * Works out enemies for a stage from tables that are read once. Three variants are laid over
 * copies of the main table, and the stored "difficulty" may put one of them in its place.
 * CreateForStage copies a row of the table in use and scales its health, gold and experience,
 * while the spawn functions read the same table.
 */
#include "Game/Stage/EnemyFactory.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Content/DataTable.h"
#include "Game/Core/CalcUtils.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Plonko::EnemyFactory {
namespace {

void SortSteps(EnemySet& enemies) {
    // Only the health steps are sorted; other modifiers keep the order of their table.
    for (EnemyData& enemy : enemies) std::ranges::sort(enemy.healthModifiers, {}, &Modifier::fromLevel);
}

struct Tables {
    EnemySet enemies = LoadEnemySet("Data/enemies");
    // Members are initialised in this order, so each variant builds on the main table before the
    // constructor may replace it.
    EnemySet easy = LoadVariant("Data/enemies-easy", enemies);
    EnemySet normal = LoadVariant("Data/enemies-normal", enemies);
    EnemySet hard = LoadVariant("Data/enemies-hard", enemies);
    EnemyDifficulty difficulty = EnemyDifficulty::Default;

    Tables() {
        const std::string variant = GameServices::GetDB().GetString("difficulty");
        // Here the main table stays in use, so HealthAt has two different tables to go between.
        if (variant == "control") difficulty = EnemyDifficulty::Normal;
        if (variant == "easy") difficulty = EnemyDifficulty::Easy, enemies = easy;
        if (variant == "hard") difficulty = EnemyDifficulty::Hard, enemies = hard;
    }
};

const Tables& GetTables() {
    static const Tables tables;
    return tables;
}

int FormulaHealth(const EnemyData& enemy, int stage) {
    return CalcUtils::Calculate(enemy.health, enemy.healthModifiers, stage);
}

// Players who began with another table come to the health of the main one step by step.
int HealthAt(const EnemyData& enemy, int stage) {
    // An override for exactly this stage wins over both formula and difficulty.
    const auto fixed = enemy.healthOverrides.find(stage);
    if (fixed != enemy.healthOverrides.end()) return fixed->second;
    const int goal = FormulaHealth(enemy, stage);
    const EnemyDifficulty difficulty = GetTables().difficulty;
    if (difficulty == EnemyDifficulty::Default) return goal;

    const int start = FormulaHealth(GetEnemy(GetEnemySet(difficulty), enemy.type), stage);
    const int change = GetFixPerStep(enemy.type) * (stage - GameServices::GetDB().GetInt("updatestage", -1));
    // From 100 towards 180, with a fix of 10 and "updatestage" 5, stage 8 gives 100 + 30 = 130,
    // and from stage 13 on min holds it at 180. A start above the goal comes down likewise until
    // max stops it.
    return start < goal ? std::min(Engine::Sum(start, change), goal) : std::max(Engine::Sum(start, -change), goal);
}

}  // namespace

EnemySet LoadEnemySet(const std::string& table) {
    auto enemies = LoadTable<EnemySet>(table);
    SortSteps(enemies);
    return enemies;
}

EnemySet LoadVariant(const std::string& table, EnemySet enemies) {
    const auto changes = LoadTable<EnemySet>(table);
    // The same rows as text, since a finished record does not show which fields its row left out.
    // Index i has to mean the same row in both.
    const auto rows = LoadTable<std::vector<Engine::JsonText>>(table);
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto enemy = std::ranges::find(enemies, changes[i].type, &EnemyData::type);
        if (enemy == enemies.end()) {
            throw Engine::ContentError(
                Engine::Text::Format("Assets/{0}.json: row {1} changes no enemy of the main table", table, i + 1));
        }
        Engine::ReadJson(rows[i].text, *enemy);
    }
    // A row may have brought healthModifiers of its own, so they are sorted again.
    SortSteps(enemies);
    return enemies;
}

void Load() { GetTables(); }

const EnemySet& GetEnemySet(EnemyDifficulty difficulty) {
    const Tables& tables = GetTables();
    switch (difficulty) {
        case EnemyDifficulty::Easy: return tables.easy;
        case EnemyDifficulty::Normal: return tables.normal;
        case EnemyDifficulty::Hard: return tables.hard;
        default: return tables.enemies;
    }
}

const EnemyData& GetEnemy(const EnemySet& enemies, std::string_view type) {
    const auto found = std::ranges::find(enemies, type, &EnemyData::type);
    if (found == enemies.end()) throw Engine::InvalidArgument("there is no enemy of the kind " + std::string(type));
    return *found;
}

EnemyData CreateForStage(int stage, std::string_view type) {
    EnemyData enemy = GetEnemy(GetTables().enemies, type);
    enemy.health = HealthAt(enemy, stage);
    enemy.currencyReward = CalcUtils::Calculate(enemy.currencyReward, enemy.currencyModifiers, stage);
    // At stage 3 a reward of 10 with a multiplier of 1.1 becomes 10 * 1.21 = 12.1, so 12; at stage
    // 1 the power is 1 and it stays 10.
    enemy.xpReward = Engine::RoundTo<int>(static_cast<float>(enemy.xpReward) *
                                          std::pow(enemy.xpMultiplier, static_cast<float>(stage - 1)));
    return enemy;
}

int GetFixPerStep(std::string_view type) { return type == "superstrong" ? 50 : 10; }

std::vector<SpawnProbability> CalculateSpawnProbabilities(int stage, int region) {
    std::vector<SpawnProbability> probabilities;
    for (const EnemyData& enemy : GetTables().enemies) {
        if (stage < enemy.unlocksAt || enemy.id == "standard") continue;
        probabilities.push_back(GetSpawnProbability(enemy.id, region));
        // Set afterwards, because a kind without a row for the region comes back as a default
        // record.
        probabilities.back().type = enemy.id;
    }
    return probabilities;
}

SpawnProbability GetSpawnProbability(std::string_view id, int region) {
    const EnemySet& enemies = GetTables().enemies;
    const auto enemy = std::ranges::find(enemies, id, &EnemyData::id);
    if (enemy == enemies.end()) return {};
    for (const auto* probabilities : {&enemy->spawnOverrides, &enemy->spawnProbabilities}) {
        // The tables count regions from 1, so region 0 looks for 1. Overrides are searched first
        // and hide the ordinary row.
        const auto found = std::ranges::find(*probabilities, region + 1, &SpawnProbability::region);
        if (found != probabilities->end()) return *found;
    }
    return {};
}

}  // namespace ZazaVediv::Plonko::EnemyFactory
