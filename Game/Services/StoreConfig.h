#pragma once

#include "Framework/Services/StoreSystem/Config.h"

namespace ZazaVediv::Plonko {

// The game's products and what they cost by default.
class StoreConfig : public Framework::Config {
  public:
    std::vector<Framework::Product> DefaultProducts() const override;
};

}  // namespace ZazaVediv::Plonko
