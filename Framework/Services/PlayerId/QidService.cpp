/*
 * Answers with the stored id when there is one, and otherwise asks the public API for it by the
 * player's user id. An id found in the reply is stored, so that later calls end at the store;
 * after a failure nothing is stored and the next call asks again.
 */
#include "Framework/Services/PlayerId/QidService.h"

#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/MakersServers/KQX7CommonConsts.h"
#include "Framework/Services/PublicApi/QApiRecords.h"

namespace ZazaVediv::Framework {

void QidService::Get(Engine::Callback<void(const std::string&)> successCallback,
                     Engine::Callback<void()> errorCallback) {
    if (const std::string qid = _persistencyService->GetString(kPersistencyQidKey); !qid.empty()) {
        return successCallback(qid);
    }
    // Comes after the look into the store, so a known id is still given when the API is left out.
    if (Servers::Get().publicApi.IsLeftOut()) return errorCallback();
    // Each path below must call done, with the id or with nothing, or the callers would get no
    // answer.
    _request.Join(std::move(successCallback), std::move(errorCallback), [this](const auto& done) {
        _qApiService->PostQidsMap(
            {KQX7CommonConsts::NetworkIdZazaVediv, {_userService->GetUserId()}},
            [this, done](const QPostQidsMapResponse& response) {
                const std::string qid = FindQid(response);
                if (qid.empty()) return done(std::nullopt);
                // Stored first, so that a callback that calls Get again finds it.
                Keep(qid);
                done(qid);
            },
            [this, done](const URApiError& error) {
                Log().Error("Qid Response Error: {0}", error.errorMessage);
                done(std::nullopt);
            });
    });
}

// The reply maps user id to network id to the wanted id, with the network id as text. A missing or
// empty entry at either level gives an empty result.
std::string QidService::FindQid(const QPostQidsMapResponse& response) const {
    const auto user = response.userIdMap.find(_userService->GetUserId());
    if (user == response.userIdMap.end()) {
        Log().Error("Invalid response.");
        return {};
    }
    if (user->second.empty()) {
        Log().Error("No Qid found in response.");
        return {};
    }
    const auto id = user->second.find(std::to_string(KQX7CommonConsts::NetworkIdTarvo));
    if (id != user->second.end() && !id->second.empty()) return id->second;
    Log().Error("Network Id value cannot be found in response: {0}", KQX7CommonConsts::NetworkIdTarvo);
    return {};
}

void QidService::Keep(const std::string& qid) {
    _persistencyService->SetString(kPersistencyQidKey, qid, true);
    _analyticsService->TrackEvent("link_id", {{"type", "tarvo_qid"}, {"linked_id", qid}});
}

}  // namespace ZazaVediv::Framework
