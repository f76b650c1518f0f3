#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>

#include "Engine/Core/EnumNames.h"
#include "Framework/Core/Network/IHttpAdapter.h"

namespace ZazaVediv::Framework {

// The base of the replies of the unified REST API. The members here tell how a reply came; its own fields are read from
// the JSON, or by a PopulateFromJson of its own:
//
//     bool PopulateFromJson(const std::string& json);  // false, or an exception, when the text is no such reply
struct URBaseResponse {
    virtual ~URBaseResponse() = default;

    int64_t statusCode = 0;
    Engine::HttpHeaders headers;  // only when they were asked for
    std::string rawResponse;

    // False, with the reason, when the reply is of no use. Overrides ask their base first.
    virtual bool Validate(std::string& /*errorMessage*/) const { return true; }
};

// Why a call failed.
struct URApiError {
    HttpError errorType = HttpError::Unknown;
    std::string errorMessage;
    std::optional<int64_t> statusCode;  // none when nothing was sent
};

// The same as an exception, for those who wait for a reply.
class URApiException : public std::runtime_error {
  public:
    explicit URApiException(URApiError error)
        : std::runtime_error(Engine::EnumName(error.errorType) + " - " + error.errorMessage),
          _apiError(std::move(error)) {}

    const URApiError& ApiError() const { return _apiError; }

  private:
    URApiError _apiError;
};

}  // namespace ZazaVediv::Framework
