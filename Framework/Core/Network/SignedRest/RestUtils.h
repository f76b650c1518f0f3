#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Json.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"

namespace ZazaVediv::Framework {

// The rules of the signed REST dialect.
class RestUtils {
  public:
    // The header that signs these values of a request or a reply. Nothing when there are no values.
    static std::optional<std::string> CreateHeaderHash(std::string_view sharedSecret,
                                                       const std::vector<std::string>& args);
    // Whether the reply is complete and rightly signed.
    static bool ValidateApiResponse(const RestBaseResponse& response, const std::string& sharedSecret);

    // The server's own account of the failure, or ours where the body has none.
    static RestErrorResponse ParseErrorResponse(const std::string& errorMessage, HttpError errorType,
                                                const std::string& responseBody);
    static RestErrorResponse CreateGenericResponseParseError(const std::string& errorMessage);

    // A call and its reply for the log, without their secrets: for clients that do not leave that to an adapter.
    static std::string CreateCallLogString(std::string_view serviceName, HttpMethod method,
                                           std::string_view apiEndpoint, std::string_view endpointUrl,
                                           std::string_view requestData, std::string_view sdkVersion);
    static std::string CreateResponseLogString(std::string_view serviceName, std::string_view apiEndpoint,
                                               std::string_view endpointUrl, const ResponseData& response,
                                               std::string_view errorLabel = "ErrorPayload");

    // Names and values are not escaped.
    static std::string AppendQueryParams(std::string url, const Engine::OrderedMap<std::string>& parameters);
};

}  // namespace ZazaVediv::Framework
