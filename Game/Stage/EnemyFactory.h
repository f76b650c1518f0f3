#pragma once

#include <string_view>
#include <vector>

#include "Game/Stage/EnemyData.h"

namespace ZazaVediv::Plonko {

// How hard the enemies are for this player. Default is the game as it stands; the others are under test.
enum class EnemyDifficulty { Easy, Normal, Hard, Default };

// The enemies by kind, as their tables describe them and as they are at a stage.
namespace EnemyFactory {

// One row a kind, in the order of the table.
using EnemySet = std::vector<EnemyData>;

EnemySet LoadEnemySet(const std::string& table);
// Such a table gives only what differs from the main one: rows by their type, and in them the fields that change.
EnemySet LoadVariant(const std::string& table, EnemySet enemies);

// Reads the tables and settles the player's difficulty, both for the rest of the run. The others do so when needed.
void Load();
// Default is the table that is in use.
const EnemySet& GetEnemySet(EnemyDifficulty difficulty);
// The row of that kind; throws when there is none.
const EnemyData& GetEnemy(const EnemySet& enemies, std::string_view type);

// The enemy with the health, gold and experience that it has at that stage.
EnemyData CreateForStage(int stage, std::string_view type);

// By how much a stage brings the health of a kind closer to the main table, for players who began with another one.
int GetFixPerStep(std::string_view type);

// How likely each kind but the standard one comes at that stage, which lies in that region of the map. Regions count
// from 0.
std::vector<SpawnProbability> CalculateSpawnProbabilities(int stage, int region);
SpawnProbability GetSpawnProbability(std::string_view id, int region);

}  // namespace EnemyFactory
}  // namespace ZazaVediv::Plonko
