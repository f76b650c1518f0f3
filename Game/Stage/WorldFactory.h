#pragma once

#include <string>

#include "Game/Stage/StageData.h"

// The world of a stage that is about to be played.
namespace ZazaVediv::Plonko::WorldFactory {

WorldData CreateNew(int stageLevel);
WorldData CreateNew(int stageLevel, int eventLevel, const std::string& eventId);

}  // namespace ZazaVediv::Plonko::WorldFactory
