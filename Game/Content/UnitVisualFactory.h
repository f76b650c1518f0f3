#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// The looks of the army's balls, one a power level: the pictures of the folder "Units" in the order of their names, and
// the colours of their trails. Levels beyond the last go round the last five of the first thirty.
class UnitVisualFactory {
  public:
    using Gradient = std::vector<Engine::Color>;

    static const UnitVisualFactory& Instance();

    const Engine::Sprite& GetUnitVisual(int level) const;
    const Gradient& GetUnitColor(int level) const;

    std::vector<Engine::Sprite> unitVisuals;
    std::vector<Gradient> unitColors;

    FIELDS(UnitVisualFactory, unitColors)
};

}  // namespace ZazaVediv::Plonko
