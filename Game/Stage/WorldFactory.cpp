/*
 * Wraps the stage that StageFactory builds in a WorldData, together with the id of the event it
 * belongs to.
 */
#include "Game/Stage/WorldFactory.h"

#include "Game/Stage/StageFactory.h"

namespace ZazaVediv::Plonko {

WorldData WorldFactory::CreateNew(int stageLevel) { return {StageFactory::CreateStage(stageLevel), ""}; }

WorldData WorldFactory::CreateNew(int stageLevel, int eventLevel, const std::string& eventId) {
    return {StageFactory::CreateStage(stageLevel, eventLevel, eventId), eventId};
}

}  // namespace ZazaVediv::Plonko
