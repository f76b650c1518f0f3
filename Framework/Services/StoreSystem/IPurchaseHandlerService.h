#pragma once

#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Records/Fields.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/StoreSystem/StoreProduct.h"

namespace ZazaVediv::Framework {

struct PurchaseInfo {
    std::string ProductId;
    Framework::StoreProductType StoreProductType{};
    std::string LocalizedPriceString;
    std::string LocalizedTitle;
    std::string LocalizedDescription;
    std::string IsoCurrencyCode;
    Engine::Decimal LocalizedPrice;
    std::string TransactionId;
    std::string Receipt;

    FIELDS(PurchaseInfo, ProductId, StoreProductType, LocalizedPriceString, LocalizedTitle, LocalizedDescription,
           IsoCurrencyCode, LocalizedPrice, TransactionId, Receipt)
};

// Keeps every completed purchase until the game has told the player of it.
class IPurchaseHandlerService : public IService {
  public:
    virtual bool HasUnhandledPurchaseItem() const = 0;
    virtual void CommitAll() = 0;
    // False when there is no such purchase.
    virtual bool Commit(std::string_view storeProductId) = 0;

    // What it keeps, oldest first, and the same as the store sells it, as far as it still does.
    virtual std::vector<PurchaseInfo> GetPurchaseItemList() const = 0;
    virtual std::vector<StoreProduct> GetStoreItemList() const = 0;

    // Tells whether the store opened: now if that is known, else once it is.
    virtual void EnsureStoreInitialization(Engine::Callback<void(bool success)> onInitialization) = 0;
    std::future<bool> WaitForStoreInitialization() {
        const auto result = std::make_shared<std::promise<bool>>();
        EnsureStoreInitialization([result](bool success) { result->set_value(success); });
        return result->get_future();
    }
};

}  // namespace ZazaVediv::Framework
