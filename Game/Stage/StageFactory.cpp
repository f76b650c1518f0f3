/*
 * Builds the stage to be played from a copy of its table row, setting the level and the power-up
 * charges and, for ordinary stages, some values that replace those of the row.
 */
#include "Game/Stage/StageFactory.h"

#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko::StageFactory {
namespace {

constexpr int kFixedStages = 10;
constexpr int kCharges = 3;

StageData Started(StageData stage, int level) {
    stage.level = level;
    stage.useableLightningPowerUp = kCharges;
    stage.useableMeteorPowerUp = kCharges;
    return stage;
}

}  // namespace

std::vector<StageData> LoadStages() { return LoadTable<std::vector<StageData>>("Data/stage"); }

Waves LoadFixedWaves(int level) { return LoadTable<Waves>("Data/FixedStages/stage" + std::to_string(level)); }

StageData CreateStage(int level) {
    static const std::vector<StageData> stages = LoadStages();
    const bool isFixed = level <= kFixedStages;
    // Stages 1 to 10 take rows 0 to 9, and stage 11 starts at row 0 again; with 20 rows, so does
    // stage 31.
    StageData stage = Started(stages.at((level - (isFixed ? 1 : 11)) % stages.size()), level);
    if (isFixed) {
        stage.waves = LoadFixedWaves(level);
        stage.chestWave = 11;
    }
    stage.shieldedEnemyStartLevel = 15;
    stage.rangedEnemyStartLevel = 31;
    return stage;
}

StageData CreateStage(int level, int eventLevel, const std::string& eventId) {
    const StageData row = LoadTable<std::vector<StageData>>("Data/Event/" + eventId + "/stage").at(eventLevel - 1);
    // Event level 3 at level 20 with an offset of 5 becomes level 20 + 3 - 1 + 5 = 27.
    return Started(row, level + eventLevel - 1 + row.liveEventOffset);
}

}  // namespace ZazaVediv::Plonko::StageFactory
