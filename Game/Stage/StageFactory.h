#pragma once

#include <string>
#include <vector>

#include "Game/Stage/StageData.h"

// What a stage is made of, by its tables.
namespace ZazaVediv::Plonko::StageFactory {

using Waves = std::vector<std::vector<int>>;

std::vector<StageData> LoadStages();
// The first ten stages have fixed waves.
Waves LoadFixedWaves(int level);

// Stages from 1 on. After the last row of the table it begins anew.
StageData CreateStage(int level);
// A stage of a live event, whose own table is read from its first row on.
StageData CreateStage(int level, int eventLevel, const std::string& eventId);

}  // namespace ZazaVediv::Plonko::StageFactory
