/*
 * Carries a client's call to its server and turns whatever comes back into one call of onSuccess
 * or onError. Send logs the request and hands it to the HTTP adapter; ProcessResponse then sorts
 * out transport errors, unreadable JSON and replies that fail validation, in that order. Handlers
 * arrive with their record type erased: their read function creates the right record, which
 * onSuccess casts back. The settings are shared with requests on their way, so these do not need
 * the client itself.
 */
#include "Framework/Core/Network/SignedRest/AbstractApiAdapter.h"

#include "Engine/Core/Text.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"

namespace ZazaVediv::Framework {
namespace {

// Either switch, the adapter's or the single call's, is enough to accept a reply unchecked.
// Otherwise the shared secret key decides.
bool IsGenuine(const RestBaseResponse& response, const RestAdapterData& adapterData, bool skipValidation,
               const Logger& log) {
    if (adapterData.disableResponseValidation || skipValidation) {
        log.Debug("Response validation disabled: DisableResponseValidation: {0}, skipValidation: {1}",
                  adapterData.disableResponseValidation, skipValidation);
        return true;
    }
    if (RestUtils::ValidateApiResponse(response, adapterData.sharedSecretKey)) return true;
    // The three parts tell the causes apart: the record's type, whether its own Validate passes,
    // and whether it has a header at all.
    log.Warn("Response validation failed ({0}-{1}-{2})", Engine::Text::TypeName(typeid(response).name()),
             response.Validate(), !response.header.empty());
    return false;
}

}  // namespace

AbstractApiAdapter::AbstractApiAdapter(RestAdapterData adapterData, std::shared_ptr<IHttpAdapter> httpAdapter)
    : _adapterData(std::make_shared<RestAdapterData>(std::move(adapterData))), _httpAdapter(std::move(httpAdapter)) {
    // The parameter has been moved from by now, so the flag is read from the stored settings.
    if (_adapterData->disableResponseValidation) {
        Logger::Of<AbstractApiAdapter>().Error(
            "disableResponseValidationForAdapterFlag flag is SET so adapter will skip response validation...");
    }
}

void AbstractApiAdapter::Send(const std::string& path, const Engine::OrderedMap<std::string>& parameters,
                              RequestData request, AnyHandlers handlers) {
    // Thrown to the caller before anything is sent; neither handler is called.
    if (path.empty()) throw KGExceptionHelper::CreateException(KGCoreErrors::RestApiInvalidPathError, typeid(*this));
    const std::string url = _adapterData->ApiUrl() + path;
    const Logger& log = Logger::Factory::Create(typeid(*this));
    // Checked first, so that the body is not searched for secrets when nothing would be logged.
    if (log.IsLoggable(LogLevel::Info)) {
        log.Info(
            "Calling service {0} url '{1}'\n\t-- URL          : {1}\n\t-- HTTP Method  : {2}"
            "\n\t-- RequestData  : {3}\n\t-- SDKVersion   : {4}",
            _adapterData->serviceModuleName, url, Engine::Text::Upper(Engine::EnumName(request.method)),
            WithoutSecrets(request.body), _adapterData->sdkVersion);
    }
    // The parameters go only into the request's address; the url in both log entries stays without
    // them.
    request.url = RestUtils::AppendQueryParams(url, parameters);
    // ProcessResponse is static and gets all it needs from this capture, so the client may be gone
    // when the reply comes. The logger is held by reference and has to outlive the request.
    _httpAdapter->Send(std::move(request),
                       [&log, data = _adapterData, url, handlers = std::move(handlers)](const ResponseData& response) {
                           ProcessResponse(log, *data, url, response, handlers);
                       });
}

void AbstractApiAdapter::ProcessResponse(const Logger& log, const RestAdapterData& adapterData, const std::string& url,
                                         const ResponseData& response, const AnyHandlers& handlers) {
    if (log.IsLoggable(LogLevel::Info)) {
        log.Info(
            "Response received from service {0} url '{1}'\n\t-- URL          : {1}\n\t-- ResponseData : {2}"
            "\n\t-- HTTPError    : {3}\n\t-- ErrorPayload : {4}",
            adapterData.serviceModuleName, url, WithoutSecrets(response.body), Engine::EnumName(response.errorType),
            response.errorMessage);
    }
    // What came is needed most where it makes no sense.
    const auto fail = [&](RestErrorResponse error) {
        error.rawResponse = response.body;
        handlers.onError(error);
    };
    // The body is still passed on here, since a server may explain its error in it.
    if (response.errorType != HttpError::None) {
        return fail(RestUtils::ParseErrorResponse(response.errorMessage, response.errorType, response.body));
    }
    std::unique_ptr<RestBaseResponse> record;
    // Only the reading is guarded, so an exception from a success handler is not mistaken for bad
    // JSON.
    try {
        record = handlers.read(response.body);
    } catch (const std::exception& error) {
        log.Error("Deserialization has been failed with an exception: {0}", error.what());
        return fail(RestUtils::ParseErrorResponse("Deserialization has been failed with an exception",
                                                  HttpError::Network, response.body));
    }
    // Set after reading and before any handler runs, because AbstractRestAdapter takes the raw
    // body for its handlers from this field.
    record->rawResponse = response.body;
    // A missing status is filled in only where it may be missing: with needsStatus set and
    // skipValidation off it stays empty. A status that came is kept.
    if (record->status.empty() && (handlers.skipValidation || !adapterData.needsStatus)) record->status = "ok";
    // Returns at once, so that onError is not called as well.
    if (IsGenuine(*record, adapterData, handlers.skipValidation, log)) return handlers.onSuccess(*record);
    fail(RestUtils::CreateGenericResponseParseError("response validation has failed"));
}

}  // namespace ZazaVediv::Framework
