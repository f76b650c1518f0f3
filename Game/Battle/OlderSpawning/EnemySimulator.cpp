/*
 * Estimates which enemies a stage brings. Loop repeats the spawning and writes each type's share
 * of the total as text. PlaceEnemies fills an empty board of six lanes row by row, and Draw
 * chooses a type by the stage's odds and by what already stands there. The battle's pools are not
 * touched, but the draws come from the same Random::Rules() that battle code uses.
 */
#include "Game/Battle/OlderSpawning/EnemySimulator.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Stage/EnemyFactory.h"
#include "Game/Stage/StageFactory.h"

namespace ZazaVediv::Plonko {

using Engine::Random;

std::string EnemySimulator::Loop() const {
    std::map<std::string, int> total;
    int sum = 0;
    for (int i = 0; i < loops; ++i) {
        for (const auto& [type, count] : PlaceEnemies()) {
            total[type] += count;
            sum += count;
        }
    }
    std::string text;
    for (const auto& [type, count] : total) {
        // The sum cannot be 0 here, since a type is listed only once it has been placed. 30 of 120
        // gives 25.0%.
        text += Engine::Text::Format("{0}: {1:0.0}% ({2})\n", type, 100.0 * count / sum, count);
    }
    return text;
}

std::map<std::string, int> EnemySimulator::PlaceEnemies() const {
    constexpr int kRows = 8;
    const DistributedRandom amounts = StageFactory::CreateStage(currentStage).enemyCounts.at("standard");
    RegionFactory& regions = RegionFactory::Instance();
    const auto odds = EnemyFactory::CalculateSpawnProbabilities(currentStage, regions.GetRegionForStage(currentStage));
    const bool isFastRegion = regions.IsFastRegion(currentStage);

    std::map<std::string, int> result;
    Board board;
    board.fill(std::vector<std::string>(kRows));
    // From 0 to 4, as the upper bound is left out, so that fastLane + 1 is still one of the six
    // lanes.
    const int fastLane = Random::Rules().Int(0, 5);
    for (int row = 0; row < kRows; ++row) {
        std::array<int, 6> lanes;
        std::iota(lanes.begin(), lanes.end(), 0);
        Random::Rules().Shuffle(std::span<int>(lanes));
        // The first four rows take the least amount and the others the greatest, but never more
        // than there are lanes, or first() would reach past the end. With 2 and 7 that makes 2 and
        // 6. The shuffled lanes differ, so no cell is filled twice.
        const int amount = std::min(row < kRows / 2 ? amounts.Min() : amounts.Max(), static_cast<int>(lanes.size()));
        for (const int lane : std::span(lanes).first(amount)) {
            // In a fast region these two lanes skip the odds and limits, yet their enemies count
            // in later draws.
            const bool isFast = isFastRegion && (lane == fastLane || lane == fastLane + 1);
            const std::string type = isFast ? "fast" : Draw(board, lane, odds);
            board[lane][row] = type;
            ++result[type];
        }
    }
    return result;
}

// The odds come as a copy, so what is erased is missing for this one draw only.
std::string EnemySimulator::Draw(const Board& board, int lane, std::vector<SpawnProbability> odds) const {
    // Whoever may not come leaves his share to the standard ones.
    std::erase_if(odds, [&](const SpawnProbability& each) {
        // A multiplier of 1.5 and an amount of 3 make 4.5: with 4 on the board the type may still
        // come, with 5 it may not.
        const float most = concurrentMultiplier * static_cast<float>(each.maxConcurrentAmount);
        return static_cast<float>(GetEnemyCount(board, each.type)) >= most ||
               (each.type == "fast" && IsBlocked(board, lane));
    });
    float drawn = Random::Rules().Float(0, 1);
    for (const SpawnProbability& each : odds) {
        // With ratios 0.3 and 0.2 left, a draw of 0.4 passes the first, becomes 0.1 and takes the
        // second; from 0.5 on, the loop ends without a choice.
        if (drawn < each.ratio) return each.type;
        drawn -= each.ratio;
    }
    return "standard";
}

int EnemySimulator::GetEnemyCount(const Board& board, std::string_view type) {
    int count = 0;
    for (const auto& lane : board) count += static_cast<int>(std::ranges::count(lane, type));
    return count;
}

bool EnemySimulator::IsBlocked(const Board& board, int lane) const {
    // Rows are filled in order, so whoever is found in the lane came in an earlier row. Other fast
    // ones do not block.
    return includeFastCheck &&
           std::ranges::any_of(board[lane], [](const auto& type) { return !type.empty() && type != "fast"; });
}

}  // namespace ZazaVediv::Plonko
