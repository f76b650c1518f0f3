#pragma once

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// A chest that waits to be opened.
struct ChestData {
    int earnedStage = 0;
    int softCurrency = 0;
    int hardCurrency = 0;
    bool hasKey = false;  // its stage is won: the player need not wait for it

    friend bool operator==(const ChestData&, const ChestData&) = default;

    FIELDS(ChestData, earnedStage, softCurrency, hardCurrency, hasKey)
};

}  // namespace ZazaVediv::Plonko
