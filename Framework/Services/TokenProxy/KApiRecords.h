#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/UnifiedRest/URBaseResponse.h"

// What is said to the studio's token proxy, and what it answers.

namespace ZazaVediv::Framework {

// Begins every request to the proxy.
struct KApiBaseRequestData : RestBaseRequest {
    explicit KApiBaseRequestData(std::string userId);

    std::vector<std::string> target = {"generic"};

    FIELDS(KApiBaseRequestData, requestTimestamp, appId, appVersion, userId, platform, sdkVersion, target)
};

// Whom the maker is asked about.
struct QIntegrationPayload {
    std::string appId;  // the maker's number for this application
    std::string networkId;
    std::optional<std::string> qid;

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("appId", &QIntegrationPayload::appId);
        visit.Field("networkId", &QIntegrationPayload::networkId);
        visit.Field("qid", &QIntegrationPayload::qid, Engine::kLeftOutWhenNull);
    }
};
struct KIntegrationRequestData : KApiBaseRequestData {
    KIntegrationRequestData(std::string userId, std::string qAppId, std::optional<std::string> qid = {});

    QIntegrationPayload payload;

    FIELDS_AND_BASE(KIntegrationRequestData, KApiBaseRequestData, payload)
};

struct KPostGetAuthTokenResponse : URBaseResponse {
    std::string authToken;

    bool Validate(std::string& errorMessage) const override;

    FIELDS(KPostGetAuthTokenResponse, authToken)
};
struct KPostGetIntegrationAuthTokenResponse : URBaseResponse {
    std::string integrationAuthToken;  // often with "JWT." in front

    bool Validate(std::string& errorMessage) const override;

    FIELDS(KPostGetIntegrationAuthTokenResponse, integrationAuthToken)
};

// Whether a player may buy.
struct KPostIAPScreenResponse : URBaseResponse {
    std::string status;
    std::string screenResult;  // "allowed", or anything else
    std::vector<std::string> blockedFeatures;

    // Only "ok" is an answer, and only an answer may be kept.
    bool Validate(std::string& errorMessage) const override;

    FIELDS(KPostIAPScreenResponse, status, screenResult, blockedFeatures)
};

}  // namespace ZazaVediv::Framework
