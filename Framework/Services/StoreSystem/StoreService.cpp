#include "Framework/Services/StoreSystem/StoreService.h"

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Time.h"
#include "Framework/Core/JsonExtensions.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/PurchaseScreening/KIAPService.h"

namespace ZazaVediv::Framework {
namespace {

constexpr double kOfacRequestTimeout = 30;  // seconds of game time
const std::string kGivenTransactions = "StoreServiceGivenTransactions";
// More than can be waiting for their confirmation.
constexpr size_t kMostGivenTransactions = 50;

}  // namespace

void StoreService::Awake() { _screening = &ServiceUtils::LoadDependency<IKIAPService, KIAPService>(); }

void StoreService::Start() {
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
                       EndPurchase(productId);
                       OnPurchaseFailed.Raise(productId, reason);
                   })
        .Keep();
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
    _pending.push_back({productId, PurchaseState::OFACCheck});
    SceneAttachment::AttachCoroutine(CheckScreen());
}

bool StoreService::IsAvailable(const std::string& productId) const {
    return std::ranges::any_of(
        Products(), [&](const StoreProduct& each) { return each.Id() == productId && each.AvailableToPurchase; });
}

// An answer that comes too late changes nothing.
Engine::Routine StoreService::CheckScreen() {
    const auto isOpen = std::make_shared<bool>(true);
    const auto end = [this, isOpen](bool isAllowed) {
        if (!std::exchange(*isOpen, false)) return;
        if (isAllowed) EndScreen("iap_ok", std::nullopt);
        else EndScreen("iap_banned", StorePurchaseFailureReason::OFACBlocked);
    };
    _screening->Screen([end](const ScreenData& data) { end(!data.IsIAPBlocked()); },
                       [this, end] {
                           Log().Debug("Screen Request has failed.");
                           end(false);
                       });
    const double start = Engine::Time::Now();
    while (*isOpen) {
        if (Engine::Time::Now() - start > kOfacRequestTimeout) {
            *isOpen = false;
            Log().Debug("OFAC Service request has exceed timeout {0}", kOfacRequestTimeout);
            EndScreen("did_timeout", StorePurchaseFailureReason::OFACTimeOut);
        }
        co_await Engine::Wait::NextFrame();
    }
}

// All answers concern the same player, so they go to the purchases in the order in which those were begun.
void StoreService::EndScreen(const char* status, std::optional<StorePurchaseFailureReason> failure) {
    const auto pending = std::ranges::find(_pending, PurchaseState::OFACCheck, &PendingPurchase::state);
    const std::string productId = pending->productId;
    _analytics->TrackEvent("ofac_iap_status", {{"type", status}});
    if (!failure) {
        pending->state = PurchaseState::Purchasing;
        return _adapter.Purchase(productId);
    }
    _pending.erase(pending);
    OnPurchaseFailed.Raise(productId, *failure);
}

// On the way back

void StoreService::EndPurchase(const std::string& productId) {
    const auto pending = std::ranges::find_if(_pending, [&](const PendingPurchase& each) {
        return each.productId == productId && each.state == PurchaseState::Purchasing;
    });
    if (pending != _pending.end()) _pending.erase(pending);
}

void StoreService::OnAdapterPurchaseComplete(const StoreProduct& product) {
    EndPurchase(product.Id());
    if (!WasGiven(product.TransactionId)) {
        OnPurchaseComplete.Raise(product);
        NoteGiven(product.TransactionId);
        if (!product.IsRestored) SendRevenueEvent(product);
    }
    _adapter.CompletePurchase(product.Id());
}

using Transactions = std::vector<std::string>;

static Transactions ReadGiven(const IPersistencyService& persistency) {
    const std::string stored = persistency.GetString(kGivenTransactions);
    return stored.empty() ? Transactions{} : JsonExtensions::Deserialize<Transactions>(stored).value_or(Transactions{});
}

bool StoreService::WasGiven(const std::string& transactionId) const {
    return std::ranges::count(ReadGiven(*_persistency), transactionId) > 0;
}

void StoreService::NoteGiven(const std::string& transactionId) {
    Transactions given = ReadGiven(*_persistency);
    if (given.size() >= kMostGivenTransactions) given.erase(given.begin());
    given.push_back(transactionId);
    _persistency->SetString(kGivenTransactions, Engine::ToJson(given), true);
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
    for (const RevenueFieldsSetter& set : _revenueFieldsSetters) reported = set(parameters);
    _analytics->TrackRevenue(product.LocalizedPrice.ToCents(), reported);
}

void StoreService::RestorePurchases() {
    if (Initialized()) return _adapter.RestorePurchases();
    Log().Error("Unable to restore purchases, store service is not ready");
    OnRestoreProcessInitialized.Raise(false);
}

}  // namespace ZazaVediv::Framework
