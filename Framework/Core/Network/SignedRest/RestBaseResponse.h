#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Fields.h"
#include "Framework/Core/Network/IHttpAdapter.h"

namespace ZazaVediv::Framework {

// What every reply to a signed request has in common. The header is its signature: a hash of the reply's fields and the
// secret that only the server and the program know.
struct RestBaseResponse {
    virtual ~RestBaseResponse() = default;

    int64_t responseTimestamp = 0;
    std::string header;
    std::string status;  // "ok" or "error"
    std::optional<int> responseCode;
    std::string rawResponse;  // as it came

    // Whether the reply is complete.
    virtual bool Validate() const { return !status.empty(); }
    // The values that the header signs. Empty when the reply lacks one of them, which makes it invalid.
    virtual std::vector<std::string> SignedFields() const = 0;

    FIELDS(RestBaseResponse, responseTimestamp, header, status, responseCode)
};

// Why a signed request failed, in the server's words or in ours.
struct RestErrorResponse : RestBaseResponse {
    // What the maker's servers have to say.
    enum RemoteCoreErrorCodes {
        Unknown = 10000,
        NotFound,
        UnderMaintenance,
        CouldNotCreateResponse,
        CouldNotCreateJsonResponse,
        CouldNotReadBody,
        InvalidRequest,
        InvalidData,
        DuplicateData
    };

    int errorCode = 0;
    std::string errorMessage;
    std::string additionalPayload;
    HttpError errorType = HttpError::Unknown;

    bool Validate() const override { return RestBaseResponse::Validate() && errorCode >= 0 && !errorMessage.empty(); }
    std::vector<std::string> SignedFields() const override { return {}; }

    FIELDS_AND_BASE(RestErrorResponse, RestBaseResponse, errorCode, errorMessage, additionalPayload)
};

}  // namespace ZazaVediv::Framework
