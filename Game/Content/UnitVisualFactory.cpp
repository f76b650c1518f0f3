/*
 * Picks a ball's picture, colours and trail by its level, counted from 1, out of lists loaded
 * once.
 */
#include "Game/Content/UnitVisualFactory.h"

#include <algorithm>

#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {

template <class Look>
static const Look& LookOf(int level, const std::vector<Look>& looks) {
    const size_t entry = static_cast<size_t>(level - 1);
    // With 30 looks, level 33 is entry 32, past the end, and becomes 25 + 2 = 27, the look of
    // level 28.
    return looks.at(entry < looks.size() ? entry : 25 + entry % 5);
}

const UnitVisualFactory& UnitVisualFactory::Instance() {
    static const UnitVisualFactory factory = [] {
        auto loaded = LoadTable<UnitVisualFactory>("Data/UnitVisualFactory");
        // The pictures are no field of the table, so they are added before the factory becomes
        // const.
        loaded.unitVisuals = Engine::Sprite::LoadAll("Units");
        return loaded;
    }();
    return factory;
}

const Engine::Sprite& UnitVisualFactory::GetUnitVisual(int level) const { return LookOf(level, unitVisuals); }
const UnitVisualFactory::Gradient& UnitVisualFactory::GetUnitColor(int level) const {
    return LookOf(level, unitColors);
}
const UnitTrail& UnitVisualFactory::GetUnitTrail(int level) const {
    // Levels 1 to 5 give 0, 6 to 10 give 1.
    return unitTrails.at(std::min<size_t>((level - 1) / 5, unitTrails.size() - 1));
}

}  // namespace ZazaVediv::Plonko
