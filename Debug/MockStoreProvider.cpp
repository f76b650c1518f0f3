/*
 * Answers purchases without a platform: both ways to buy look up the product and pass a Purchase
 * to Begin, which completes it at once or lets it wait for a script. There is a single slot, so a
 * new purchase replaces one that still waits.
 */
#include "Debug/MockStoreProvider.h"

#include <utility>

#include "Engine/Core/Log.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Framework {

using Engine::Log;

void MockStoreProvider::PurchaseProductWithID(const std::string& productID, ConfirmCallback confirm,
                                              FailureCallback failure, Engine::Callback<void()> deferred) {
    Begin({GetProductWithID(productID), productID, true, std::move(confirm), std::move(failure), std::move(deferred)});
}

void MockStoreProvider::PurchaseProductWithType(int type, ConfirmCallback confirm, FailureCallback failure,
                                                Engine::Callback<void()> deferred) {
    Begin({GetProductWithType(type), std::to_string(type), false, std::move(confirm), std::move(failure),
           std::move(deferred)});
}

void MockStoreProvider::Begin(Purchase purchase) {
    // An unknown product is refused before the slot is written, so a waiting purchase survives it.
    if (!purchase.product) return purchase.failure(StoreError::PRODUCT_NOT_AVAILABLE);
    _purchase = std::move(purchase);
    if (!isScripted) Complete();
}

void MockStoreProvider::Complete() {
    // Works on a copy, because confirm may start another purchase and overwrite the slot while
    // this one is still needed below.
    const Purchase done = _purchase;
    Log::Plain("[StoreAdapter] Could not set didIAP because the player is not authenticated.");
    Plonko::GameServices::GetDB().SetBool("trysyncdidiap", true, true);
    Log::Plain("MOCK PurchaseItem ({0}) with price ({1})", done.wanted, done.product->priceText);
    if (done.confirm) done.confirm(*done.product);
    if (done.isTold) OnPurchaseProduct.Raise(*done.product);
}

}  // namespace ZazaVediv::Framework
