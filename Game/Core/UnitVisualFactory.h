#pragma once

#include <vector>

#include "Engine/Graphics/Sprite.h"

namespace ZazaVediv::Plonko {

// The looks of the army's balls, one a power level: the pictures of the folder "Units" in the order of their names.
class UnitVisualFactory {
  public:
    static const UnitVisualFactory& Instance();

    // Levels beyond the last picture go round the five pictures from the 26th on.
    const Engine::Sprite& GetUnitVisual(int level) const;

  private:
    UnitVisualFactory();

    std::vector<Engine::Sprite> _unitVisuals;
};

}  // namespace ZazaVediv::Plonko
