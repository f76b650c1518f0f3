/*
 * Decides through flags on the lane entities where a wave comes down. The lanes are created first,
 * as the fast pair is chosen among them. In each wave the lane count must be set before lanes are
 * picked, and the boss step then turns the picked lanes into boss lanes. The chest step leaves
 * those out, so it belongs after it.
 */
#include "Game/Battle/OlderSpawning/LanePicks.h"

#include <vector>

#include "Engine/Core/Random.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Waves/SpawnWaveSystems.h"

namespace ZazaVediv::Plonko {

// Gives 0 to count - 1, so the result can serve as an index.
static int DrawLane(size_t count) { return Engine::Random::Rules().Int(0, static_cast<int>(count)); }

void InitializeLanesSystem::Initialize() {
    for (int lane = 0; lane < GridUtils::kBoard.width; ++lane) {
        pool.CreateEntity().AddLane(lane).AddSpecialEnemySpawnRatio(100);
    }
}

void PickFastLaneSystem::Initialize() {
    if (!Turn::Is(pool, GameStatus::ENEMIES_SPAWNING)) return;
    // With six lanes this gives 0 to 4, so the right neighbour is still on the board.
    const int first = DrawLane(GridUtils::kBoard.width - 1);
    for (const Entity lane : pool.GetGroup(GameMatcher::Lane).GetEntities()) {
        const int index = lane.lane().index;
        if (index == first || index == first + 1) lane.IsFastLane(true);
    }
}

void CalculateLaneCountSystem::Execute(Engine::Entities) {
    const StageData& stage = StageUtils::Stage();
    // With 10 waves, waves 1 to 8 get the usual amount, wave 9 gets none and wave 10 gets one
    // lane.
    const int wavesLeft = stage.waveCount - stage.currentWaveIndex;
    int& amount = pool.spawnAmount().value;
    if (wavesLeft > 1) amount = SimpleEnemySystem::GetSpawnAmount(stage, "standard");
    else amount = wavesLeft == 0 ? 1 : 0;
}

void PickLanesSystem::Execute(Engine::Entities) {
    const int amount = pool.spawnAmount().value;
    const auto all = pool.GetGroup(GameMatcher::Lane).GetEntities();
    std::vector<Entity> lanes(all.begin(), all.end());
    for (int drawn = 0; drawn < amount && !lanes.empty();) {
        const auto place = lanes.begin() + DrawLane(lanes.size());
        const Entity lane = *place;
        // A lane is taken out even if it is refused below, so the loop ends when the lanes run
        // out.
        lanes.erase(place);
        // A boss is two lanes wide.
        if (amount == 1 && lane.lane().index == GridUtils::kBoard.width - 1) continue;
        lane.IsSpawnLane(true);
        ++drawn;
    }
}

void PickBossLaneSystem::Execute(Engine::Entities) {
    const StageData& stage = StageUtils::Stage();
    if (stage.currentWaveIndex != stage.waveCount) return;
    for (const Entity lane : pool.GetGroup(GameMatcher::SpawnLane).GetEntities()) lane.IsBossLane(true);
}

void PickChestLaneSystem::Execute(Engine::Entities) {
    const StageData& stage = StageUtils::Stage();
    if (stage.currentWaveIndex != stage.chestWave) return;
    const auto others = GameMatcher::Lane.NoneOf(GameMatcher::FastLane, GameMatcher::BossLane);
    const auto lanes = pool.GetGroup(others).GetEntities();
    // With fast lanes 2 and 3, four others remain and the number is 0 to 3: 0 and 1 bring a chest,
    // 2 and 3 bring none.
    const int drawn = DrawLane(lanes.size());
    for (const Entity lane : lanes) {
        // The spawn flag is needed as well, since PickLanesSystem may have passed this lane over
        // and somebody has to carry the chest.
        if (lane.lane().index == drawn) lane.IsChestLane(true).IsSpawnLane(true);
    }
}

}  // namespace ZazaVediv::Plonko
