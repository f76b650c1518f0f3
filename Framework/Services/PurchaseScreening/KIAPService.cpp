/*
 * Asks whether the player may buy, and falls back on the last stored answer. Screen first gets the
 * player id, then asks the proxy; an answer is read, stored, handed out and reported to analytics,
 * while a failed request leads to the stored one. With nothing stored, the caller's onFail is
 * called.
 */
#include "Framework/Services/PurchaseScreening/KIAPService.h"

#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Framework/Services/Requirements/Requirements.h"
#include "Framework/Services/TokenProxy/KApiRecords.h"

namespace ZazaVediv::Framework {

void KIAPService::Screen(Engine::Callback<void(const ScreenData&)> onComplete, Engine::Callback<void()> onFail) {
    if (Servers::Get().tokenProxy.IsLeftOut()) return onComplete({.ScreenAllowed = true});
    const auto takeAnswer = [this, onComplete](const KPostIAPScreenResponse& response) {
        const ScreenData data = Read(response);
        // Stored before the callback, so a caller who flushes from inside onComplete really
        // removes this answer.
        Keep(data);
        onComplete(data);
        _analyticsService->TrackEvent("ofac_iap_status", {{"type", data.ScreenAllowed ? "enabled" : "blocked"}});
    };
    const auto takeKept = [this, onComplete, onFail] {
        const auto kept = Kept();
        if (!kept) return onFail();
        Log().Debug("Requesting to the server has failed with an error. Using persistent data.");
        onComplete(*kept);
    };
    const auto ask = [this, takeAnswer, takeKept](const Requirements& known) {
        _proxyService->PostIAPScreen(known.qid, takeAnswer, takeKept);
    };
    // onFail is passed on directly: without a player id the stored answer is not consulted.
    Requirements::Preload(Log(), Requirements::Qid, ask, onFail);
}

ScreenData KIAPService::Read(const KPostIAPScreenResponse& response) const {
    // ["IAP", "LOOTBOX"] gives 1 | 2 = 3; a repeated name changes nothing, and an unknown one is
    // logged and adds no flag.
    int blocked = 0;
    for (const std::string& feature : response.blockedFeatures) {
        if (feature == "IAP") blocked |= static_cast<int>(BlockingFeatures::IAP);
        else if (feature == "LOOTBOX") blocked |= static_cast<int>(BlockingFeatures::LootBox);
        else Log().Error("Unhandled Blocked Feature: {0}", feature);
    }
    // Only the exact word "allowed" sets ScreenAllowed; with an empty or different result both
    // purchases and loot boxes count as blocked.
    return {response.screenResult == "allowed", static_cast<BlockingFeatures>(blocked)};
}

void KIAPService::Keep(const ScreenData& data) {
    _persistencyService->SetString(kPersistencyKeyScreenData, Engine::ToJson(data), true);
}

void KIAPService::FlushPersistentData() {
    Log().Debug("Flushing Persistent data...");
    _persistencyService->Remove(kPersistencyKeyScreenData);
    // Comes after the removal, so that the key is already gone from what is persisted.
    _persistencyService->PersistData();
}

std::optional<ScreenData> KIAPService::Kept() const {
    return StoredRecord::Find<ScreenData>(*_persistencyService, kPersistencyKeyScreenData);
}

}  // namespace ZazaVediv::Framework
