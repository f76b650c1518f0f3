/*
 * Declares the keeper of purchases that are paid for but not yet handled by the game. Its state is
 * the saved list in _root, changed by store events and commits, and the store's outcome with the
 * callbacks waiting for it. Awake connects the two to the store and loads the list, so queries
 * before it see an empty one.
 */
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStoreService.h"

namespace ZazaVediv::Source::Framework::IAPStore::UnitTest {
// Declared here because a friend named with its namespace must already be known.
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
    // A copy, so the caller may commit entries while looping over it.
    std::vector<PurchaseInfo> GetPurchaseItemList() const override { return _root.purchaseInfoList; }
    std::vector<StoreProduct> GetStoreItemList() const override;
    void EnsureStoreInitialization(Engine::Callback<void(bool success)> onInitialization) override;

  private:
    friend class Source::Framework::IAPStore::UnitTest::ClassUtils;
    // Names the saved record; with another value, lists saved earlier would not be found.
    static constexpr const char* PurchaseHandlerPersistencyKey = "PurchaseHandlerPersistencyKey";

    struct PurchaseDataRoot {
        std::vector<PurchaseInfo> purchaseInfoList;  // oldest first
        FIELDS(PurchaseDataRoot, purchaseInfoList)
    };

    void OnPurchaseCompleted(const StoreProduct& product);
    void SavePurchaseInfoToLocalDb();
    void CompleteInitialization(bool success);

    ServiceDependency<IStoreService> _store{this};
    ServiceDependency<IPersistencyService> _persistency{this};
    PurchaseDataRoot _root;
    // Empty until the store reports, then true or false.
    std::optional<bool> _isStoreInitialized;
    std::vector<Engine::Callback<void(bool)>> _waiting;  // for that to be known
};

}  // namespace ZazaVediv::Framework
