#pragma once

#include "Game/Player/Buildings.h"

namespace ZazaVediv::Plonko {

struct CommanderData;

// The commander and the four buildings as every player begins with them.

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

}  // namespace ZazaVediv::Plonko
