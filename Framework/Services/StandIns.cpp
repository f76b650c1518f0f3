#include "Framework/Services/StandIns.h"

#include "Engine/Files/Assets.h"
#include "Engine/Loop/Application.h"
#include "Engine/Platform/Desktop.h"

namespace ZazaVediv::Framework {

void ComplianceStandIn::Start() {
    Engine::NextFrame([this] { OnBootChecksCompleted.Raise({}); });
}

void ComplianceStandIn::ShowPrivacyPolicySettings() { Engine::Desktop::OpenFile(Engine::Assets::Path("Privacy.txt")); }

void StoreStandIn::FetchProducts(std::function<void(bool)> callback) {
    Engine::NextFrame([this, callback = std::move(callback)] {
        if (!_products) _products.emplace();
        if (callback) callback(true);
    });
}

void StoreStandIn::PurchaseProductWithID(const std::string&, ConfirmCallback, FailureCallback failure,
                                         std::function<void()>) {
    if (failure) Engine::NextFrame([failure = std::move(failure)] { failure(StoreError::STORE_ERROR); });
}

void StoreStandIn::RestorePurchases(std::function<void(bool)> callback) {
    if (callback) Engine::NextFrame([callback = std::move(callback)] { callback(false); });
}

}  // namespace ZazaVediv::Framework
