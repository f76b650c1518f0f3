#pragma once

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// A chest that waits to be opened.
struct ChestData {
    int earnedStage = 0;
    int softCurrency = 0;
    int hardCurrency = 0;

    friend bool operator==(const ChestData&, const ChestData&) = default;

    FIELDS(ChestData, earnedStage, softCurrency, hardCurrency)
};

}  // namespace ZazaVediv::Plonko
