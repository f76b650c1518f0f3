#pragma once

#include <string_view>

#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Keeps every completed purchase until the game has told the player of it.
class IPurchaseHandlerService : public IService {
  public:
    virtual bool HasUnhandledPurchaseItem() const = 0;
    virtual void CommitAll() = 0;
    // False when there is no such purchase.
    virtual bool Commit(std::string_view storeProductId) = 0;
};

}  // namespace ZazaVediv::Framework
