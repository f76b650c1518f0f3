/*
 * Loads the power-up table on the first call and shares that one copy afterwards.
 */
#include "Game/Content/PowerUpFactory.h"

#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {

const PowerUpFactory& PowerUpFactory::Instance() {
    static const auto factory = LoadTable<PowerUpFactory>("Data/PowerUpFactory");
    return factory;
}

}  // namespace ZazaVediv::Plonko
