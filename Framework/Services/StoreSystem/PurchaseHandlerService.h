#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStoreService.h"

namespace ZazaVediv::Source::Framework::IAPStore::UnitTest {
class ClassUtils;
}

namespace ZazaVediv::Framework {

class PurchaseHandlerService : public AbstractService, public IPurchaseHandlerService {
  public:
    // To be woken before anybody else listens to the store: a purchase is on the list before the game hears of it.
    void Awake() override;

    bool HasUnhandledPurchaseItem() const override { return !_root.purchaseInfoList.empty(); }
    void CommitAll() override;
    bool Commit(std::string_view storeProductId) override;

  private:
    friend class Source::Framework::IAPStore::UnitTest::ClassUtils;
    static constexpr const char* PurchaseHandlerPersistencyKey = "PurchaseHandlerPersistencyKey";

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
    struct PurchaseDataRoot {
        std::vector<PurchaseInfo> purchaseInfoList;  // oldest first
        FIELDS(PurchaseDataRoot, purchaseInfoList)
    };

    void OnPurchaseCompleted(const StoreProduct& product);
    void SavePurchaseInfoToLocalDb();

    ServiceDependency<IStoreService> _store{this};
    ServiceDependency<IPersistencyService> _persistency{this};
    PurchaseDataRoot _root;
};

}  // namespace ZazaVediv::Framework
