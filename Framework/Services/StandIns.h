#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Compliance/IComplianceService.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStore.h"

// Services that the program does not have yet. Each gives the plainest answer that is true without it, so that whoever
// depends on it can do its work.

namespace ZazaVediv::Framework {

// Asks for no consent, and has none.
class ComplianceStandIn : public AbstractService, public IComplianceService {
  public:
    explicit ComplianceStandIn(const DeleteDataFromDevice&) {}
    void Start() override;
    bool IsAgeGateVerified() const override { return false; }
    // There is nothing to choose yet; the player can read how things stand.
    void ShowPrivacyPolicySettings() override;
    void ShowPolicyChangeNotificationPopup() override {}
    void OverrideRollbackTimeScaleValue(float) override {}
};

class FacebookStandIn : public AbstractService, public IFacebookService {
  public:
    void Initialize() override {}
};

// The shelves are empty: a fetch finds no products, and every purchase for money is refused.
class StoreStandIn : public AbstractService, public IStore {
  public:
    const std::optional<Products>& GetProducts() const override { return _products; }
    void FetchProducts(std::function<void(bool)> callback) override;
    void PurchaseProductWithID(const std::string& productID, ConfirmCallback confirm, FailureCallback failure,
                               std::function<void()> deferred) override;
    void RestorePurchases(std::function<void(bool)> callback) override;

  private:
    std::optional<Products> _products;
};

// No purchase was ever completed.
class PurchaseHandlerStandIn : public AbstractService, public IPurchaseHandlerService {
  public:
    bool HasUnhandledPurchaseItem() const override { return false; }
    void CommitAll() override {}
    bool Commit(std::string_view) override { return false; }
};

}  // namespace ZazaVediv::Framework
