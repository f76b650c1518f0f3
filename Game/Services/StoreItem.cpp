/*
 * Reads the packs from their table, and finds one by id among those kept in the game's context.
 */
#include "Game/Services/StoreItem.h"

#include <algorithm>

#include "Framework/Core/Context.h"
#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {

std::vector<StoreItem> StoreFactory::LoadAll() { return LoadTable<std::vector<StoreItem>>("Data/store"); }

const StoreItem* StoreFactory::Find(std::string_view id) {
    const auto* items =
        Framework::Context::GetInstance().GetData("game_context", "store_data").As<std::vector<StoreItem>>();
    if (!items) return nullptr;
    const auto found = std::ranges::find(*items, id, &StoreItem::id);
    // Points into the context's own list, so it is valid only while that stays unchanged.
    return found == items->end() ? nullptr : &*found;
}

}  // namespace ZazaVediv::Plonko
