/*
 * Keeps a saved list of purchases that the store has reported complete and the game has not yet
 * committed. A completion appends an entry, Commit and CommitAll take entries off, and each of
 * these changes goes through SavePurchaseInfoToLocalDb, so the list outlives the program. Apart
 * from that, the outcome of the store's initialization is remembered and passed to whoever asks,
 * at once or when it is known.
 */
#include "Framework/Services/StoreSystem/PurchaseHandlerService.h"

#include <algorithm>
#include <utility>

#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {

void PurchaseHandlerService::Awake() {
    _store->OnPurchaseComplete.Subscribe(this, [this](const auto& product) { OnPurchaseCompleted(product); }).Keep();
    _store->OnInitialized.Subscribe(this, [this] { CompleteInitialization(true); }).Keep();
    _store->OnInitializeFailed.Subscribe(this, [this](auto) { CompleteInitialization(false); }).Keep();
    _root = StoredRecord::Load<PurchaseDataRoot>(*_persistency, PurchaseHandlerPersistencyKey);
}

void PurchaseHandlerService::OnPurchaseCompleted(const StoreProduct& product) {
    Log().Debug("OnPurchaseCompleted: new purchase completed received: {0}", product.Id());
    // Entries are not merged: a product completed twice stands here twice and takes two calls of
    // Commit.
    _root.purchaseInfoList.push_back({product.Id(), product.StoreProductDefinition.StoreProductType,
                                      product.LocalizedPriceString, product.LocalizedTitle,
                                      product.LocalizedDescription, product.IsoCurrencyCode, product.LocalizedPrice,
                                      product.TransactionId, product.Receipt});
    SavePurchaseInfoToLocalDb();
}

void PurchaseHandlerService::SavePurchaseInfoToLocalDb() {
    // An empty list removes the key instead of storing an empty record.
    if (HasUnhandledPurchaseItem()) _persistency->SetString(PurchaseHandlerPersistencyKey, Engine::ToJson(_root));
    else _persistency->Remove(PurchaseHandlerPersistencyKey);
    _persistency->PersistData();
}

bool PurchaseHandlerService::Commit(std::string_view storeProductId) {
    // Compares with the game's own ProductId, not with StoreProductId. Of several entries for one
    // product the oldest goes.
    const auto found = std::ranges::find(_root.purchaseInfoList, storeProductId, &PurchaseInfo::ProductId);
    if (found == _root.purchaseInfoList.end()) return false;
    Log().Debug("Commit: Committing following product id {0}", storeProductId);
    _root.purchaseInfoList.erase(found);
    SavePurchaseInfoToLocalDb();
    return true;
}

void PurchaseHandlerService::CommitAll() {
    if (!HasUnhandledPurchaseItem()) return Log().Debug("CommitAll: Not found any product that is unhandled.");
    Log().Debug("CommitAll: Committing all products.");
    _root.purchaseInfoList.clear();
    SavePurchaseInfoToLocalDb();
}

std::vector<StoreProduct> PurchaseHandlerService::GetStoreItemList() const {
    std::vector<StoreProduct> items;
    const std::vector<StoreProduct> sold = _store->Products();
    for (const PurchaseInfo& purchase : _root.purchaseInfoList) {
        // Matched by id against what the store sells now, so a purchase whose product is no longer
        // there is left out, and the result can be shorter than GetPurchaseItemList.
        const auto found = std::ranges::find(sold, purchase.ProductId, &StoreProduct::Id);
        if (found != sold.end()) items.push_back(*found);
    }
    return items;
}

void PurchaseHandlerService::EnsureStoreInitialization(Engine::Callback<void(bool)> onInitialization) {
    // A known failure is an answer too: the callback then gets false inside this call.
    if (_isStoreInitialized) return onInitialization(*_isStoreInitialized);
    _waiting.push_back(std::move(onInitialization));
}

void PurchaseHandlerService::CompleteInitialization(bool success) {
    // Set before the callbacks run, so that one of them calling EnsureStoreInitialization is
    // answered at once. The list is emptied first, so each waiting callback is called once and
    // none can change the list being looped over.
    _isStoreInitialized = success;
    for (const auto& onInitialization : std::exchange(_waiting, {})) onInitialization(success);
}

}  // namespace ZazaVediv::Framework
