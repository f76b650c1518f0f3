#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Stage/EnemyData.h"

namespace ZazaVediv::Plonko {

// Shows how the odds of a stage spread the kinds of enemies over the board, without playing it.
class EnemySimulator {
  public:
    int currentStage = 1;
    int loops = 100;               // boards
    bool includeFastCheck = true;  // a fast one comes into no lane in which a slower one stands
    float concurrentMultiplier = 1;

    // A line for each kind: "fast: 12.5% (100)".
    std::string Loop() const;
    std::map<std::string, int> PlaceEnemies() const;

  private:
    using Board = std::array<std::vector<std::string>, 6>;  // lanes of eight rows, empty where nobody stands

    static int GetEnemyCount(const Board& board, std::string_view type);
    bool IsBlocked(const Board& board, int lane) const;
    std::string Draw(const Board& board, int lane, std::vector<SpawnProbability> odds) const;
};

}  // namespace ZazaVediv::Plonko
