#include "Framework/Core/Network/SignedRest/RestUtils.h"

#include "Engine/Core/Text.h"
#include "Framework/Core/Logging/Secrets.h"

namespace ZazaVediv::Framework {

RestErrorResponse RestUtils::ParseErrorResponse(const std::string& errorMessage, HttpError errorType,
                                                const std::string& responseBody) {
    try {
        auto response = Engine::FromJson<RestErrorResponse>(responseBody);
        response.errorType = errorType;
        return response;
    } catch (const std::exception&) {  // nothing at all, a page for people, or more than there is memory for
        return CreateGenericResponseParseError(errorMessage);
    }
}

RestErrorResponse RestUtils::CreateGenericResponseParseError(const std::string& errorMessage) {
    RestErrorResponse response;
    response.status = "error";
    response.errorCode = RestErrorResponse::Unknown;
    response.errorMessage = errorMessage.empty() ? "Cannot parse error response" : errorMessage;
    return response;
}

std::string RestUtils::CreateCallLogString(std::string_view serviceName, HttpMethod method,
                                           std::string_view apiEndpoint, std::string_view endpointUrl,
                                           std::string_view requestData, std::string_view sdkVersion) {
    return Engine::Text::Format(
        "Calling service {0} endpoint path \"{1}\"\n\t-- URL Path     : {1}\n\t-- URL          : {2}"
        "\n\t-- HTTP Method  :  {3}\n\t-- RequestData  : {4}\n\t-- SDKVersion   : {5}",
        serviceName, apiEndpoint, endpointUrl, Engine::Text::Upper(Engine::EnumName(method)),
        WithoutSecrets(requestData), sdkVersion);
}

std::string RestUtils::CreateResponseLogString(std::string_view serviceName, std::string_view apiEndpoint,
                                               std::string_view endpointUrl, const ResponseData& response,
                                               std::string_view errorLabel) {
    return Engine::Text::Format(
        "Response to service {0} endpoint path \"{1}\"\n\t-- URL Path     : {1}\n\t-- URL          : {2}"
        "\n\t-- ResponseData : {3}\n\t-- HTTPError    : {4}\n\t-- {5} : {6}",
        serviceName, apiEndpoint, endpointUrl, WithoutSecrets(response.body), Engine::EnumName(response.errorType),
        errorLabel, response.errorMessage);
}

std::string RestUtils::AppendQueryParams(std::string url, const Engine::OrderedMap<std::string>& parameters) {
    char before = '?';
    for (const auto& [name, value] : parameters) {
        url.append({before}).append(name).append("=").append(value);
        before = '&';
    }
    return url;
}

}  // namespace ZazaVediv::Framework
