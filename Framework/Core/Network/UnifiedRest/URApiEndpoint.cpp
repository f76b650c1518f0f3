#include "Framework/Core/Network/UnifiedRest/URApiEndpoint.h"

namespace ZazaVediv::Framework {

URApiEndpointRequest::URApiEndpointRequest(const Server& server, std::string path, URApiCall call)
    : _address(server.address), _path(std::move(path)), _parameters(std::move(call.parameters)) {
    token = std::move(call.token);
    body = std::move(call.body);
    if (!body.empty()) contentType = "application/json";
}

bool URApiEndpointRequest::Validate(std::string& errorMessage) const {
    if (!URBaseRequest::Validate(errorMessage)) return false;
    for (const URParameter& parameter : _parameters) {
        if (parameter.place != URParameter::Place::Path || !parameter.value.value_or("").empty()) continue;
        errorMessage = parameter.name + " is missing.";
        return false;
    }
    return true;
}

}  // namespace ZazaVediv::Framework
