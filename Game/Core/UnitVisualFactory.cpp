/*
 * Loads the unit pictures once, at the first call of Instance, and picks one by level.
 */
#include "Game/Core/UnitVisualFactory.h"

#include "Engine/Core/Error.h"

namespace ZazaVediv::Plonko {

UnitVisualFactory::UnitVisualFactory() : _unitVisuals(Engine::Sprite::LoadAll("Units")) {
    // GetUnitVisual may reach entry 29, so 30 pictures are the least it can work with.
    if (_unitVisuals.size() < 30) throw Engine::ContentError("Sprites/Units holds fewer than 30 pictures");
}

const UnitVisualFactory& UnitVisualFactory::Instance() {
    static const UnitVisualFactory factory;
    return factory;
}

const Engine::Sprite& UnitVisualFactory::GetUnitVisual(int level) const {
    const size_t entry = static_cast<size_t>(level - 1);
    // With 30 pictures, level 30 shows entry 29, level 31 has entry 30 and shows 25, and level 32
    // shows 26.
    return _unitVisuals.at(entry < _unitVisuals.size() ? entry : 25 + entry % 5);
}

}  // namespace ZazaVediv::Plonko
