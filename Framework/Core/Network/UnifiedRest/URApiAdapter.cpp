#include "Framework/Core/Network/UnifiedRest/URApiAdapter.h"

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/UnifiedRest/URApiUtils.h"

namespace ZazaVediv::Framework {
namespace {

using CallOptions = URRequestOptionsFlags;

constexpr float kCallTimeout = 30;

}  // namespace

URApiAdapter& URApiAdapter::Shared() {
    static URApiAdapter shared;
    return shared;
}

URApiAdapter::URApiAdapter(std::shared_ptr<IHttpAdapter> httpAdapter)
    : _httpAdapter(httpAdapter ? std::move(httpAdapter) : std::make_shared<EngineWebRequestHttpAdapter>(kCallTimeout)) {
}

void URApiAdapter::SendCall(HttpMethod method, Call call) {
    const URBaseRequest& request = *call.request;
    std::string reason;
    if (!request.Validate(reason)) {
        Logger::Factory::Create(typeid(request))
            .Warn("Request could not be validated with error message: {0}, API End point: {1}",
                  reason.empty() ? "N/A" : reason, request.Url());
        return call.Fail("Request cannot be validated.");
    }
    const auto parameters = request.Parameters();
    const auto path = URApiUtils::InjectIncompleteUrlParametersToUrl(parameters, request.Url());
    if (!path) return call.Fail("URL variable injection has failed. No need to make a request at this point.");
    const auto url = URApiUtils::InjectUrlQueryParametersToUrl(parameters, *path);
    if (!url) return call.Fail("Invalid URL. Cannot make a request.");

    if (request.options & CallOptions::CacheInMemory) {
        if (const auto cached = _cachedResponse->find(call.responseType); cached != _cachedResponse->end()) {
            const ResponseData response = cached->second;  // the handler may flush the cache
            return ProcessResponse(call, response, true, *_cachedResponse);
        }
    }

    RequestData data{.method = method, .url = *url, .body = request.body, .timeout = request.timeout};
    data.includeHttpHeadersInCallback = request.options & CallOptions::IncludeHeadersInResponse;
    URApiUtils::SetHeaderParameters(parameters, data.headers);
    const auto add = [&](const std::string& name, const std::string& value) {
        if (!data.headers.emplace(name, value).second) throw Engine::InvalidArgument("two headers are named " + name);
    };
    if (request.token) add("Authorization", request.token->GetAuthorizationHeaderValue());
    if (!request.contentType.empty()) add("Content-Type", request.contentType);

    if (Log().IsLoggable(LogLevel::Info)) Log().Info(URApiUtils::CreateCallLogString(request, data));
    _httpAdapter->Send(std::move(data),
                       [call = std::move(call), cache = _cachedResponse](const ResponseData& response) {
                           ProcessResponse(call, response, false, *cache);
                       });
}

std::unique_ptr<URBaseResponse> URApiAdapter::Call::TryRead(const std::string& json) const {
    try {
        return read(json);
    } catch (const std::exception& exception) {
        Logger::Factory::Create(Engine::Text::TypeName(responseType.name()))
            .Error("An exception occured during populating from JSON.", exception);
        return nullptr;
    }
}

void URApiAdapter::ProcessResponse(const Call& call, const ResponseData& response, bool isCached, Cache& cache) {
    if (Log().IsLoggable(LogLevel::Info)) {
        Log().Info(URApiUtils::CreateResponseLogString(*call.request, response, isCached));
    }
    const int options = call.request->options;
    if (response.errorType != HttpError::None) {
        return call.Fail(response.body, {response.errorType, response.errorMessage, response.statusCode});
    }
    if (!call.request->AcceptResponse(response)) {
        constexpr int kKeepsAll = CallOptions::CacheInMemory | CallOptions::ForcedCache;
        if ((options & kKeepsAll) == kKeepsAll) cache.insert_or_assign(call.responseType, response);
        return call.Fail(response.body, response.statusCode);
    }
    const auto record = call.TryRead(response.body);
    if (!record) return call.Fail("Response could not be deserialized.", response.statusCode);
    record->statusCode = response.statusCode;
    record->headers = response.headers;
    record->rawResponse = response.body;
    std::string reason;
    if (!record->Validate(reason)) {
        reason = "Response could not be validated: " + reason;
        Log().Warn("{0}, API End point: {1}", reason, call.request->Url());
        return call.Fail(reason, response.statusCode);
    }
    // Only now: a page of some proxy in the place of the reply must not answer all later calls too.
    if (options & CallOptions::CacheInMemory) cache.insert_or_assign(call.responseType, response);
    call.onSuccess(*record, response.body);
}

}  // namespace ZazaVediv::Framework
