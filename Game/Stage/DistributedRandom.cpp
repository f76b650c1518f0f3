/*
 * Draws a count by taking the ratios one after another from a number below 100.
 */
#include "Game/Stage/DistributedRandom.h"

#include "Engine/Core/Random.h"

namespace ZazaVediv::Plonko {

int DistributedRandom::Max() const {
    int max = 1;
    for (size_t i = 0; i < ratios.size(); ++i) {
        if (ratios[i] != 0) max = static_cast<int>(i) + 1;
    }
    return max;
}

int DistributedRandom::GetRandom() const {
    int draw = Engine::Random::Rules().Int(0, 100);
    for (size_t i = 0; i < ratios.size(); ++i) {
        // With ratios 70, 20 and 10 a draw of 85 leaves 15, then -5, which gives 2.
        draw -= ratios[i];
        if (draw < 0) return static_cast<int>(i) + 1;
    }
    // Reached when the ratios add up to less than the draw needs; the rest goes to 1.
    return Min();
}

}  // namespace ZazaVediv::Plonko
