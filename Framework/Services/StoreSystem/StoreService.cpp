/*
 * Carries a purchase to the platform and back. Purchase puts a numbered entry into _pending and
 * starts CheckScreen; the first answer, failure or timeout reaches EndScreen, which hands the
 * purchase to the adapter or drops it and raises OnPurchaseFailed. A completion is raised to the
 * game, noted as given and queued in _unconfirmed, which ConfirmWhatIsSaved empties after a
 * successful save. Awake has to come before the first purchase, and Start before the adapter's
 * reports can get through.
 */
#include "Framework/Services/StoreSystem/StoreService.h"

#include <algorithm>

#include "Engine/Core/Application.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Time.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/PurchaseScreening/KIAPService.h"

namespace ZazaVediv::Framework {
namespace {

constexpr double kOfacRequestTimeout = 30;  // seconds

}  // namespace

void StoreService::Awake() { _screening = &ServiceUtils::LoadDependency<IKIAPService, KIAPService>(); }

void StoreService::Start() {
    // After the player's record was written.
    Engine::Application::OnWriteFiles.Subscribe(this, [this] { ConfirmWhatIsSaved(); }).Keep();
    _adapter.OnInitialized.Subscribe(this, [this] { OnInitialized.Raise(); }).Keep();
    _adapter.OnInitializeFailed.Subscribe(this, [this](auto reason) { OnInitializeFailed.Raise(reason); }).Keep();
    _adapter.OnPurchaseComplete.Subscribe(this, [this](const auto& product) { OnAdapterPurchaseComplete(product); })
        .Keep();
    _adapter.OnPurchaseDeferred.Subscribe(this, [this](const auto& product) { OnPurchaseDeferred.Raise(product); })
        .Keep();
    _adapter.OnPromotionalPurchase
        .Subscribe(this, [this](const auto& product) { OnPromotionalPurchase.Raise(product); })
        .Keep();
    _adapter.OnRestoreProcessInitialized
        .Subscribe(this, [this](bool success) { OnRestoreProcessInitialized.Raise(success); })
        .Keep();
    _adapter.OnPurchaseFailed
        .Subscribe(this,
                   [this](const std::string& productId, StorePurchaseFailureReason reason) {
                       // The entry goes before the listeners hear of it, so one that buys again at
                       // once does so with the old attempt gone.
                       EndPurchase(productId);
                       OnPurchaseFailed.Raise(productId, reason);
                   })
        .Keep();
}

// Those to the adapter as well: a purchase that nobody hears of must not be confirmed.
void StoreService::ClearListeners() {
    StoreEvents::ClearListeners();
    // The subscription to OnWriteFiles stays, so what was given before this can still be confirmed
    // after a save.
    _adapter.ClearListeners();
    Log().Debug("All listeners have been removed");
}

void StoreService::Initialize(const std::vector<StoreProductDefinition>& definitions) {
    _adapter.Initialize(definitions);
}

// On the way to the platform

void StoreService::Purchase(const std::string& productId) {
    // The shop is on this machine; who screens the purchase may not be.
    if (!Servers::Get().tokenProxy.IsInReach()) {
        Log().Warn("Unable to purchase product, internet connectivity is unavailable");
        return OnPurchaseFailed.Raise(productId, StorePurchaseFailureReason::NoInternetConnection);
    }
    if (!Initialized()) {
        Log().Error("Unable to purchase product, store adapter is not ready");
        return OnPurchaseFailed.Raise(productId, StorePurchaseFailureReason::AdapterNotInitialized);
    }
    if (!IsAvailable(productId)) {
        Log().Error("Unable to purchase product, product {0} is not available to purchase", productId);
        return OnPurchaseFailed.Raise(productId, StorePurchaseFailureReason::ProductUnavailable);
    }
    // The number tells attempts at the same product apart: if attempt 1 is withdrawn and the
    // product bought again as 2, a late answer to 1 finds no entry and leaves 2 alone.
    _pending.push_back({++_lastNumber, productId, PurchaseState::OFACCheck});
    SceneAttachment::AttachCoroutine(CheckScreen(_lastNumber));
}

bool StoreService::IsAvailable(const std::string& productId) const {
    return std::ranges::any_of(
        Products(), [&](const StoreProduct& each) { return each.Id() == productId && each.AvailableToPurchase; });
}

// Holds the number and not an iterator, because _pending can change between frames; the entry is
// looked up anew each time.
Engine::Routine StoreService::CheckScreen(int number) {
    const auto answer = [this, number](const ScreenData& data) {
        if (data.IsIAPBlocked()) EndScreen(number, "iap_banned", StorePurchaseFailureReason::OFACBlocked);
        else EndScreen(number, "iap_ok", std::nullopt);
    };
    const auto fail = [this, number] {
        Log().Debug("Screen Request has failed.");
        EndScreen(number, "iap_banned", StorePurchaseFailureReason::OFACError);  // the statistics make no difference
    };
    _screening->Screen(answer, fail);
    const double start = Engine::Time::UnscaledNow();  // the store stops the game's time
    // This loop only watches the time. It ends once the entry has left OFACCheck, by an answer, a
    // withdrawal or the timeout, and does not run at all if Screen answers inside the call.
    while (FindInCheck(number) != _pending.end()) {
        if (Engine::Time::UnscaledNow() - start > kOfacRequestTimeout) {
            Log().Debug("OFAC Service request has exceed timeout {0}", kOfacRequestTimeout);
            EndScreen(number, "did_timeout", StorePurchaseFailureReason::OFACTimeOut);
        }
        co_await Engine::Wait::NextFrame();
    }
}

StoreService::Pending::iterator StoreService::FindInCheck(int number) {
    return std::ranges::find_if(_pending, [number](const PendingPurchase& each) {
        return each.number == number && each.state == PurchaseState::OFACCheck;
    });
}

// An answer that comes too late changes nothing.
void StoreService::EndScreen(int number, const char* status, std::optional<StorePurchaseFailureReason> failure) {
    const auto pending = FindInCheck(number);
    if (pending == _pending.end()) return;
    // A copy, because the entry may be gone before the id is last used: it is erased below, and a
    // report from inside the adapter's Purchase would erase it too.
    const std::string productId = pending->productId;
    _analytics->TrackEvent("ofac_iap_status", {{"type", status}});
    if (!failure) {
        // Set before the adapter is called, since EndPurchase finds only entries in this state.
        pending->state = PurchaseState::Purchasing;
        return _adapter.Purchase(productId);
    }
    _pending.erase(pending);
    OnPurchaseFailed.Raise(productId, *failure);
}

void StoreService::WithdrawPurchase(const std::string& productId) {
    // Works only during the screening; a purchase already handed to the platform is left to run
    // its course.
    const auto pending = std::ranges::find_if(_pending, [&](const PendingPurchase& each) {
        return each.productId == productId && each.state == PurchaseState::OFACCheck;
    });
    if (pending == _pending.end()) return;
    _pending.erase(pending);
    OnPurchaseFailed.Raise(productId, StorePurchaseFailureReason::UserCancelled);
}

// On the way back

void StoreService::EndPurchase(const std::string& productId) {
    const auto pending = std::ranges::find_if(_pending, [&](const PendingPurchase& each) {
        return each.productId == productId && each.state == PurchaseState::Purchasing;
    });
    // Finding none is normal: a restored purchase, or one from an earlier run, has no entry here.
    if (pending != _pending.end()) _pending.erase(pending);
}

void StoreService::OnAdapterPurchaseComplete(const StoreProduct& product) {
    EndPurchase(product.Id());
    // A transaction already given skips the game and the revenue report but is still queued, so
    // that the platform stops reporting it.
    if (!_given.WasGiven(*_persistency, product.TransactionId)) {
        // Raised before it is noted. The other way round, a save that a listener asks for could
        // record the transaction as given before the goods were.
        OnPurchaseComplete.Raise(product);
        _given.NoteGiven(*_persistency, product.TransactionId);
        if (!product.IsRestored) SendRevenueEvent(product);
    }
    // Queued before the save, since the end of a write is what triggers the confirmation.
    _unconfirmed.push_back(product.Id());
    _persistency->PersistData(Engine::Flush::Yes);
}

void StoreService::ConfirmWhatIsSaved() {
    // If the save did not succeed, the list stays as it is and waits for the next write.
    if (_unconfirmed.empty() || _persistency->GetSaving() != Engine::Saving::Done) return;
    // The list is emptied first, so a completion reported during the loop goes into a fresh one.
    for (const std::string& id : std::exchange(_unconfirmed, {})) _adapter.CompletePurchase(id);
}

void StoreService::SendRevenueEvent(const StoreProduct& product) {
    EventData parameters;
    for (const auto& [name, value] : PlatformStoreAdapter::GetReceiptDictionary(product)) {
        parameters.emplace_back(name, value);
    }
    const StoreProductDefinition& definition = product.StoreProductDefinition;
    for (const auto& [name, value] :
         Engine::OrderedMap<std::string>{{"productId", definition.ProductId},
                                         {"productStoreId", definition.StoreProductId},
                                         {"productType", Engine::EnumName(definition.StoreProductType)},
                                         {"localizedPriceString", product.LocalizedPriceString},
                                         {"localizedTitle", product.LocalizedTitle},
                                         {"localizedDescription", product.LocalizedDescription},
                                         {"isoCurrencyCode", product.IsoCurrencyCode},
                                         {"localizedPrice", product.LocalizedPrice.ToText()},
                                         {"transactionID", product.TransactionId}}) {
        parameters.emplace_back(name, value);
    }
    EventData reported = parameters;
    // Each setter starts from the same parameters, and the result of the last one is sent; without
    // setters they go out unchanged.
    for (const RevenueFieldsSetter& set : _revenueFieldsSetters) reported = set(parameters);
    _analytics->TrackRevenue(product.LocalizedPrice.ToCents(), reported);
}

void StoreService::RestorePurchases() {
    if (Initialized()) return _adapter.RestorePurchases();
    Log().Error("Unable to restore purchases, store service is not ready");
    OnRestoreProcessInitialized.Raise(false);
}

}  // namespace ZazaVediv::Framework
