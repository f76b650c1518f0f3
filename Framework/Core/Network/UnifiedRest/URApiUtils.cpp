#include "Framework/Core/Network/UnifiedRest/URApiUtils.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Network/Url.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Core/StringExtensions.h"

namespace ZazaVediv::Framework {
namespace {

using Place = URParameter::Place;

constexpr std::string_view kServiceModuleName = "UnifiedRestApi", kSdkVersion = "4.4.0";

// "${name}" with a name of letters, digits, "_", "-", "[" and "]". "$${name}" is meant as it stands.
bool HasPlaceholder(std::string_view url) {
    for (size_t start = url.find("${"); start != url.npos; start = url.find("${", start + 2)) {
        const std::string_view name = url.substr(start + 2, url.substr(start + 2).find('}'));
        const bool ends = start + 2 + name.size() < url.size();
        const bool isDoubled = start > 0 && url[start - 1] == '$';
        const bool isName = std::ranges::all_of(name, [](char c) {
            return StringExtensions::IsAlphaNumericWithUnderscore({&c, 1}) || c == '-' || c == '[' || c == ']';
        });
        if (ends && !isDoubled && isName && !name.empty()) return true;
    }
    return false;
}

void AppendHeaderParameter(Engine::HttpHeaders& headers, const std::string& name, const std::string& value) {
    const auto [header, isNew] = headers.emplace(name, value);
    if (isNew) return;
    const bool isSecret = IsSecretName(name);
    Logger::Of<URApiUtils>().Warn(
        "Header attribute '{0}' already in the header. Overwriting the value. (Old='{1}' New='{2}')", name,
        isSecret ? kHidden : header->second, isSecret ? kHidden : value);
    header->second = value;
}

}  // namespace

std::optional<std::string> URApiUtils::InjectIncompleteUrlParametersToUrl(const Parameters& parameters,
                                                                          std::string url) {
    for (const URParameter& parameter : parameters) {
        if (parameter.place != Place::Path) continue;
        Log().Debug("Adding URL '{0}' parameter to url: {1}", parameter.name, url);
        const std::string value = parameter.value.value_or("");
        if (value == "." || value == "..") {  // these lead to another path, escaped or not
            Log().Error("The URL parameter '{0}' cannot be '{1}'", parameter.name, value);
            return std::nullopt;
        }
        url = Engine::Text::Replace(url, "${" + parameter.name + "}", Engine::Text::UrlEscaped(value));
    }
    if (!HasPlaceholder(url)) return url;
    Log().Error("There are still some variables that should have been injected: {0}", url);
    return std::nullopt;
}

std::optional<std::string> URApiUtils::InjectUrlQueryParametersToUrl(const Parameters& parameters,
                                                                     const std::string& url) {
    if (!Engine::NamesServer(url)) return url;  // offline, as the transport will tell
    std::vector<std::string> query;
    for (const URParameter& parameter : parameters) {
        if (parameter.place != Place::Query || !parameter.value) continue;
        Log().Debug("Adding URL '{0}' parameter to url: {1}", parameter.name, url);
        query.push_back(parameter.name + "=" + *parameter.value);
    }
    return Engine::ComposeUrl(url, query);
}

void URApiUtils::SetHeaderParameters(const Parameters& parameters, Engine::HttpHeaders& headers) {
    for (const URParameter& parameter : parameters) {
        const bool isHeader = parameter.place == Place::Header || parameter.includeInHeaders;
        if (isHeader && parameter.value) AppendHeaderParameter(headers, parameter.name, *parameter.value);
    }
}

std::string URApiUtils::CreateCallLogString(const URBaseRequest& request, const RequestData& data) {
    std::string text = RestUtils::CreateCallLogString(kServiceModuleName, data.method, request.UrlPath(), data.url,
                                                      data.body, kSdkVersion);
    text += "\n\t-- Cached Request   : False\n\t-- Timeout   : ";
    text += data.timeout ? Engine::Text::Of(*data.timeout) : "Default";
    for (const auto& [name, value] : data.headers) {
        text += "\n\t-- Header: " + name + "=" + (IsSecretName(name) ? kHidden : value);
    }
    return text;
}

std::string URApiUtils::CreateResponseLogString(const URBaseRequest& request, const ResponseData& response,
                                                bool isCached) {
    return RestUtils::CreateResponseLogString(kServiceModuleName, request.UrlPath(), request.Url(), response,
                                              "ErrorMessage") +
           "\n\t-- Cached Request : " + Engine::Text::Of(isCached);
}

}  // namespace ZazaVediv::Framework
