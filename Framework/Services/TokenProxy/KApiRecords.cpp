/*
 * Completes the requests to the token proxy with version, time and network number, and decides
 * which of its answers count as valid.
 */
#include "Framework/Services/TokenProxy/KApiRecords.h"

#include "Framework/Core/KDateTime.h"
#include "Framework/Services/MakersServers/KQX7CommonConsts.h"

namespace ZazaVediv::Framework {
namespace {

// Passes isValid through and writes the message only on failure, so on success errorMessage keeps
// what it held.
bool Check(bool isValid, const char* otherwise, std::string& errorMessage) {
    if (!isValid) errorMessage = otherwise;
    return isValid;
}

}  // namespace

KApiBaseRequestData::KApiBaseRequestData(std::string userId)
    : RestBaseRequest(std::move(userId), KQX7CommonConsts::SdkVersion) {
    requestTimestamp = KDateTime::UtcNow().UtcValue().UnixSeconds();
}

KIntegrationRequestData::KIntegrationRequestData(std::string userId, std::string qAppId, std::optional<std::string> qid)
    : KApiBaseRequestData(std::move(userId)),
      payload{std::move(qAppId), std::to_string(KQX7CommonConsts::NetworkIdZazaVediv), std::move(qid)} {}

bool KPostGetAuthTokenResponse::Validate(std::string& errorMessage) const {
    return Check(!authToken.empty(), "Auth token is empty.", errorMessage);
}

bool KPostGetIntegrationAuthTokenResponse::Validate(std::string& errorMessage) const {
    return Check(!integrationAuthToken.empty(), "Integration auth token is empty.", errorMessage);
}

bool KPostIAPScreenResponse::Validate(std::string& errorMessage) const {
    // Judges whether the server answered, not what it said: "ok" with a screenResult other than
    // "allowed" is valid, and reading the refusal is left to the caller.
    return Check(status == "ok", "IAP Screen server failed. Will query to database if a cached response exists.",
                 errorMessage);
}

}  // namespace ZazaVediv::Framework
