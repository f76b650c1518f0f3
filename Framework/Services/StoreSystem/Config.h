#pragma once

#include <vector>

#include "Framework/Services/StoreSystem/Product.h"

namespace ZazaVediv::Framework {

// What a game sells for money, with the prices that hold until the platform has told its own.
class Config {
  public:
    virtual ~Config() = default;
    virtual std::vector<Product> DefaultProducts() const = 0;

    // True once in a player's life: for whoever wants to know of his first purchase.
    static bool CheckAndFireFirstPurchase();
};

}  // namespace ZazaVediv::Framework
