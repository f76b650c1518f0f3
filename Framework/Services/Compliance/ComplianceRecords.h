#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Json.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"

// What is said to the privacy server, and what it answers.

namespace ZazaVediv::Framework {

struct ComplianceRequest : RestBaseRequest {
    std::string language;  // "English"

    FIELDS_AND_BASE(ComplianceRequest, RestBaseRequest, language)
};

struct ConsentRequest : ComplianceRequest {
    std::string locale;
    std::optional<std::string> qid;

    FIELDS_AND_BASE(ConsentRequest, ComplianceRequest, locale, qid)
};

struct CCPAStatusRequest : ComplianceRequest {
    std::optional<std::string> qid;

    FIELDS_AND_BASE(CCPAStatusRequest, ComplianceRequest, qid)
};

struct CCPAStatusAdjustRequest : ComplianceRequest {
    std::optional<std::string> idfa, idfv;

    FIELDS_AND_BASE(CCPAStatusAdjustRequest, ComplianceRequest, idfa, idfv)
};

struct EmailRequest : ComplianceRequest {
    std::optional<std::string> email;

    FIELDS_AND_BASE(EmailRequest, ComplianceRequest, email)
};

struct VerifyEmailRequest : EmailRequest {
    std::string emailVerificationCode;

    FIELDS_AND_BASE(VerifyEmailRequest, EmailRequest, emailVerificationCode)
};

struct DeletePersonalDataRequest : ComplianceRequest {
    std::string locale;
    bool tosStatus = false;
    std::optional<bool> gdprStatus;  // none when the player was never asked
    std::optional<std::string> qid;

    FIELDS_AND_BASE(DeletePersonalDataRequest, ComplianceRequest, locale, tosStatus, gdprStatus, qid)
};

struct AgeGateDataRequest : ComplianceRequest {
    std::string ageCollectedTime;  // on the player's clock: "2024-02-01T09:30:00.000+01:00"
    std::string ageInput;
    std::string countryCode;
    std::optional<std::string> qid;

    FIELDS_AND_BASE(AgeGateDataRequest, ComplianceRequest, ageCollectedTime, ageInput, countryCode, qid)
};

// The server's own record of the player, which almost every reply holds.
struct UserDataResponse : RestBaseResponse {
    std::map<std::string, Engine::JsonText> userdata;

    // An entry as people would write it; none when it is missing or null.
    std::optional<std::string> Text(const std::string& key) const;

    bool Validate() const override;
    std::vector<std::string> SignedFields() const override;

    FIELDS_AND_BASE(UserDataResponse, RestBaseResponse, userdata)
};

// The newest version of the legal texts: the time at which they changed, in seconds since 1970.
struct GetLastAmendedLegalResponse : RestBaseResponse {
    std::string version;

    std::vector<std::string> SignedFields() const override { return {version}; }

    FIELDS_AND_BASE(GetLastAmendedLegalResponse, RestBaseResponse, version)
};

}  // namespace ZazaVediv::Framework
