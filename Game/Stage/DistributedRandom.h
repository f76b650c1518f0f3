#pragma once

#include <vector>

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// A count drawn with a chance in percent for each: the first ratio is the chance of 1, the second that of 2.
struct DistributedRandom {
    std::vector<int> ratios;

    int Min() const { return 1; }
    // The largest count that can come.
    int Max() const;
    int GetRandom() const;

    FIELDS(DistributedRandom, ratios)
};

}  // namespace ZazaVediv::Plonko
