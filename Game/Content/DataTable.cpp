/*
 * Reads the JSON text of a shipped table from the assets.
 */
#include "Game/Content/DataTable.h"

#include "Engine/Files/Assets.h"

namespace ZazaVediv::Plonko {

std::string TableText(const std::string& name) { return Engine::Assets::Read(name + ".json"); }

}  // namespace ZazaVediv::Plonko
