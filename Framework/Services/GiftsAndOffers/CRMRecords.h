#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Json.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"

// What is said to the gifts' server, and what it answers.

namespace ZazaVediv::Framework {

// What a code is good for.
struct RedeemedCodeData {
    std::string value;  // the code
    int amount = 0;
    std::string product, appId, platform, sourceType, messageId;

    FIELDS(RedeemedCodeData, value, amount, product, appId, platform, sourceType, messageId)
};

// Something that waits for the player.
enum class RedeemNotifyType { Auto, Manual };
struct CRMRedeemPayloadData {
    std::string id;
    int amount = 0;
    std::string target;

    FIELDS(CRMRedeemPayloadData, id, amount, target)
};
struct RedeemGiftData {
    std::string id;
    int amount = 0;
    std::string product;
    std::string status;  // "WAITING" or "REDEEMED"
    RedeemNotifyType redeemNotifType = RedeemNotifyType::Auto;
    std::vector<CRMRedeemPayloadData> payload;
    std::string sourceType, messageId, extraPayload;

    FIELDS(RedeemGiftData, id, amount, product, status, redeemNotifType, payload, sourceType, messageId, extraPayload)
};

// Facts about a player by their names, each as JSON.
using CRMAttributes = std::map<std::string, Engine::JsonText>;

// What the game puts into the configuration. An implementation gives the player what was redeemed, and tells whether it
// did; those for codes stand under their product. Payload is gathered anew for each request.
using RedeemCodeImplementations = std::map<std::string, std::function<bool(const RedeemedCodeData&)>>;
using RedeemGiftImplementation = std::function<bool(const std::vector<RedeemGiftData>&)>;
using PayloadSources = std::map<std::string, std::function<Engine::JsonText()>>;

struct RedeemCodeRequest : RestBaseRequest {
    std::string value;

    FIELDS_AND_BASE(RedeemCodeRequest, RestBaseRequest, value)
};
struct ClaimPromoCodeRequest : RestBaseRequest {
    std::string code, sourceType;
    CRMAttributes payload;

    FIELDS_AND_BASE(ClaimPromoCodeRequest, RestBaseRequest, code, sourceType, payload)
};
struct RedeemGiftRequest : RestBaseRequest {
    std::vector<std::string> sourceType;

    FIELDS_AND_BASE(RedeemGiftRequest, RestBaseRequest, sourceType)
};
struct RedeemGiftValidationRequest : RestBaseRequest {
    std::vector<std::string> ids;

    FIELDS_AND_BASE(RedeemGiftValidationRequest, RestBaseRequest, ids)
};
struct GetUserAttributesRequest : RestBaseRequest {
    CRMAttributes payload;

    FIELDS_AND_BASE(GetUserAttributesRequest, RestBaseRequest, payload)
};

struct RedeemCodeResponse : RestBaseResponse {
    RedeemedCodeData code;

    bool Validate() const override;
    std::vector<std::string> SignedFields() const override;
    FIELDS_AND_BASE(RedeemCodeResponse, RestBaseResponse, code)
};
struct ClaimPromoCodeResponse : RestBaseResponse {
    std::optional<RedeemGiftData> gift;
    bool isPayloadSignature = false;  // whether the header signs all of the gift

    std::vector<std::string> SignedFields() const override;
    FIELDS_AND_BASE(ClaimPromoCodeResponse, RestBaseResponse, gift, isPayloadSignature)
};
struct RedeemGiftResponse : RestBaseResponse {
    std::optional<std::vector<RedeemGiftData>> gifts;
    bool isPayloadSignature = false;

    std::vector<std::string> SignedFields() const override;
    FIELDS_AND_BASE(RedeemGiftResponse, RestBaseResponse, gifts, isPayloadSignature)
};
struct GetUserAttributesResponse : RestBaseResponse {
    CRMAttributes data;

    std::vector<std::string> SignedFields() const override;
    FIELDS_AND_BASE(GetUserAttributesResponse, RestBaseResponse, data)
};
struct FetchUserSegmentsResponse : RestBaseResponse {
    std::vector<std::string> userSegments;

    std::vector<std::string> SignedFields() const override;
    FIELDS_AND_BASE(FetchUserSegmentsResponse, RestBaseResponse, userSegments)
};

}  // namespace ZazaVediv::Framework
