#pragma once

#include "Game/Player/UnitData.h"

// Balls of the army, as strong as their table makes them at a level.
namespace ZazaVediv::Plonko::UnitFactory {

UnitData CreateBaseUnit(UnitType row);
UnitData CreateUnit(UnitType row, int powerLevel);

}  // namespace ZazaVediv::Plonko::UnitFactory
