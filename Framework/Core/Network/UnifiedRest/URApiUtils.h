#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/UnifiedRest/URBaseRequest.h"

namespace ZazaVediv::Framework {

// What becomes of a request on its way out: its parameters go where they belong, and the log tells of it.
class URApiUtils : Logs<URApiUtils> {
  public:
    using Parameters = std::vector<URParameter>;

    // The address with its path filled in. Values are escaped and cannot change it. Nothing when a placeholder remains.
    static std::optional<std::string> InjectIncompleteUrlParametersToUrl(const Parameters& parameters, std::string url);
    // The address with its query, as it is sent. Nothing for a text that is no address.
    static std::optional<std::string> InjectUrlQueryParametersToUrl(const Parameters& parameters,
                                                                    const std::string& url);
    // Of two headers with the same name the later one counts.
    static void SetHeaderParameters(const Parameters& parameters, Engine::HttpHeaders& headers);

    // A request and its reply for the log, without their secrets. A cached reply came from memory.
    static std::string CreateCallLogString(const URBaseRequest& request, const RequestData& data);
    static std::string CreateResponseLogString(const URBaseRequest& request, const ResponseData& response,
                                               bool isCached);
};

}  // namespace ZazaVediv::Framework
