#pragma once

#include <cstdint>
#include <span>

#include "Game/Core/Modifier.h"

namespace ZazaVediv::Plonko {

// The growth formula behind every value that rises with a level. Level 1, and anything below, is the base value; each
// step applies from its level on and rounds once, half to even. CheckContent ensures that the steps rise.
namespace CalcUtils {

int32_t Calculate(int32_t baseValue, std::span<const Modifier> modifiers, int level);
// The same over 64 bits.
int64_t CalculateExperience(int64_t baseValue, std::span<const Modifier> modifiers, int level);
// The stars that a chest of that stage is worth: 1 up to stage 19, then one more after every 40, 60, 80 ... stages.
int CalculateTP(int stage);
int GetGiftChestCoin(int stage);

}  // namespace CalcUtils

}  // namespace ZazaVediv::Plonko
