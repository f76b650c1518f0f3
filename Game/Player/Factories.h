#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Player/Buildings.h"
#include "Game/Player/UnitData.h"

namespace ZazaVediv::Plonko {

struct CommanderData;
struct HeroUnitData;
struct TutorialData;

// New pieces of the player's record, as the tables describe them.

namespace CommanderFactory {
// Without army and buildings.
CommanderData CreateNew();
}  // namespace CommanderFactory
namespace BarracksFactory {
BarracksData CreateNew();
}
namespace ForgeFactory {
ForgeData CreateNew();
}
namespace WallFactory {
WallData CreateNew();
}
namespace MagicWellFactory {
// Tier 0, not built yet; the other buildings begin at tier 1.
MagicWellData CreateNew();
}  // namespace MagicWellFactory

namespace UnitFactory {
UnitData CreateBaseUnit(UnitType row);
UnitData CreateUnit(UnitType row, int powerLevel);
}  // namespace UnitFactory

namespace HeroUnitFactory {
std::vector<std::shared_ptr<HeroUnitData>> CreateDefault();
// The heroes of the table with the levels of the stored ones; a hero that was not stored begins at level 0.
std::vector<std::shared_ptr<HeroUnitData>> LoadFromSavedData(const std::string& json);
}  // namespace HeroUnitFactory

namespace TutorialFactory {
// Out of another table for a test with other lessons.
std::vector<std::shared_ptr<TutorialData>> Create(const std::string& table = "Data/tutorial");
}  // namespace TutorialFactory

}  // namespace ZazaVediv::Plonko
