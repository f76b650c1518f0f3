#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Services/StoreSystem/StoreProduct.h"

namespace ZazaVediv::Framework {

// What a store reports, at whatever level one listens to it.
struct StoreEvents {
    Engine::Event<> OnInitialized;
    Engine::Event<StoreInitializationFailureReason> OnInitializeFailed;
    Engine::Event<const StoreProduct&> OnPurchaseComplete;
    Engine::Event<const std::string& /*productId*/, StorePurchaseFailureReason> OnPurchaseFailed;
    // Somebody has to approve of it first.
    Engine::Event<const StoreProduct&> OnPurchaseDeferred;
    Engine::Event<bool> OnRestoreProcessInitialized;
    // The player chose it in the platform's own shop, and the game is to buy it.
    Engine::Event<const StoreProduct&> OnPromotionalPurchase;

    virtual void ClearListeners() {
        OnInitialized.Clear();
        OnInitializeFailed.Clear();
        OnPurchaseComplete.Clear();
        OnPurchaseFailed.Clear();
        OnPurchaseDeferred.Clear();
        OnRestoreProcessInitialized.Clear();
        OnPromotionalPurchase.Clear();
    }
};

}  // namespace ZazaVediv::Framework
