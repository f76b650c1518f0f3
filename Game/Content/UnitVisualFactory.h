#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// What a ball leaves behind.
struct UnitTrail {
    std::string sprite;
    float life = 0, speed = 0, size = 0;  // as in ParticleEffect

    FIELDS(UnitTrail, sprite, life, speed, size)
};

// The looks of the army's balls by power level: the pictures of the folder "Units" in the order of their names, the
// colours of their trails, and the trails themselves, of which one serves five levels. Beyond the last one, pictures
// and colours repeat those of levels 26 to 30.
class UnitVisualFactory {
  public:
    using Gradient = std::vector<Engine::Color>;

    static const UnitVisualFactory& Instance();

    const Engine::Sprite& GetUnitVisual(int level) const;
    const Gradient& GetUnitColor(int level) const;
    const UnitTrail& GetUnitTrail(int level) const;

    std::vector<Engine::Sprite> unitVisuals;
    std::vector<Gradient> unitColors;
    std::vector<UnitTrail> unitTrails;

    FIELDS(UnitVisualFactory, unitColors, unitTrails)
};

}  // namespace ZazaVediv::Plonko
