/*
 * Reads all store items from the table Data/store at each call.
 */
#include "Game/Core/StoreItem.h"

#include "Game/Core/DataTable.h"

namespace ZazaVediv::Plonko {

std::vector<StoreItem> StoreFactory::LoadAll() { return LoadTable<std::vector<StoreItem>>("Data/store"); }

}  // namespace ZazaVediv::Plonko
