/*
 * Loads the commander and the buildings from their data tables and puts each building on its first
 * tier.
 */
#include "Game/Player/CommanderFactory.h"

#include "Game/Content/DataTable.h"
#include "Game/Player/GameData.h"

namespace ZazaVediv::Plonko {
namespace {

// The tier is set after loading and so wins over a currentTier in the table. The other values stay
// as loaded, since the table's price already belongs to the first tier.
template <class Building>
Building NewBuilding(const std::string& table, int tier) {
    auto building = LoadTable<Building>(table);
    building.currentTier = tier;
    return building;
}

}  // namespace

CommanderData CommanderFactory::CreateNew() { return LoadTable<CommanderData>("Data/commander"); }
BarracksData BarracksFactory::CreateNew() { return NewBuilding<BarracksData>("Data/barracks", 1); }
ForgeData ForgeFactory::CreateNew() { return NewBuilding<ForgeData>("Data/forge", 1); }
WallData WallFactory::CreateNew() { return NewBuilding<WallData>("Data/wall", 1); }
MagicWellData MagicWellFactory::CreateNew() { return NewBuilding<MagicWellData>("Data/magicwell", 0); }

}  // namespace ZazaVediv::Plonko
