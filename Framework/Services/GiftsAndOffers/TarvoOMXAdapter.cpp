#include "Framework/Services/GiftsAndOffers/TarvoOMXAdapter.h"

#include "Framework/Core/Context.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/Network/UnifiedRest/URApiEndpoint.h"
#include "Framework/Core/StringExtensions.h"
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"

namespace ZazaVediv::Framework {
namespace {

using URParameter::Place::Header;

constexpr URApiEndpoint<OMXGetAssignmentsResponse> kAssignments{
    &Servers::publicApi, HttpMethod::Post, "/optimize/v3/assignments", URRequestOptionsFlags::None, 15};

std::string Setting(const char* key) {
    return Context::GetInstance().Read<std::string>("ctx/tarvoomxservice", key).value_or("");
}

// Says who asks, and until when that holds, and proves it.
std::string CreateToken(const std::string& qid, const std::string& appId) {
    const int64_t expiry = (Engine::DateTime::UtcNow() + Engine::TimeSpan::Hours(24)).UnixSeconds();
    const std::string headerData = "kest|" + qid + "|" + appId + "|" + std::to_string(expiry);
    const std::string secret = Setting("shared_secret") + "|" + Setting("seed");
    return StringExtensions::ToBase64(CryptoExtensions::ToHMACSHA256(headerData, secret) + "|" + headerData);
}

}  // namespace

void TarvoOMXAdapter::Awake() {
    const auto appId =
        Context::GetInstance().Read<std::string>(CRMServiceConsts::kContext, CRMServiceConsts::kTarvoAppId);
    if (!appId) {
        throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceParametersAreNotSetInContext, typeid(*this),
                                                 CRMServiceConsts::kTarvoAppId);
    }
    _appId = *appId;
}

void TarvoOMXAdapter::GetAssignments(OMXGetAssignmentsRequest request,
                                     Engine::Callback<void(const std::vector<OMXAssignmentsData>&)> onSuccess,
                                     Engine::Callback<void()> onFail) {
    AppendUserAttributesIfAvailable(request.attributes, [=, this](const CRMAttributes& attributes) {
        const auto send = [=, this](const std::string& qid) {
            Send({_appId, "production", "3", qid, qid, attributes, request.assignments,
                  request.includeGamewideExperiments},
                 onSuccess, onFail);
        };
        _qidService->Get(send, [this, onFail] {
            Log().Warn("QID retrieval failed");
            onFail();
        });
    });
}

void TarvoOMXAdapter::AppendUserAttributesIfAvailable(CRMAttributes attributes,
                                                      std::function<void(const CRMAttributes&)> next) {
    if (!_crmService->IsUserAttributesEnabled()) {
        Log().Info("Server user attributes is disabled. Will try {0} without server attributes.", _goal);
        return next(attributes);
    }
    const auto append = [attributes, next](const CRMAttributes& known) {
        CRMAttributes all = attributes;
        for (const auto& [name, value] : known) {
            if (!attributes.contains(name)) all.emplace("request.custom." + name, value);
        }
        next(all);
    };
    _crmService->GetServerUserAttributes(append, [this, attributes, next] {
        Log().Error(
            "Could not get server attributes response data from server. Will try {0} without server attributes.",
            _goal);
        next(attributes);
    });
}

void TarvoOMXAdapter::Send(const OMXGetAssignmentsRequest& request,
                           Engine::Callback<void(const std::vector<OMXAssignmentsData>&)> onSuccess,
                           Engine::Callback<void()> onFail) {
    kAssignments.Send(
        {Engine::ToJson(request),
         nullptr,
         {{Header, "Authorization", "token " + CreateToken(request.qid, request.appId)},
          {Header, "app-id", request.appId},
          {Header, "auth-type", "user"}}},
        [this, onSuccess](const OMXGetAssignmentsResponse& response) {
            Log().Info("<color=#00aa00ff>OMX success: </color>{0}", WithoutSecrets(response.rawResponse));
            for (const OMXAssignmentsData& each : response.data) {
                if (!each.error) continue;
                Log().Info("OMX Server Error Code: {0} Message: {1}", each.error->code, each.error->message);
            }
            onSuccess(response.data);
        },
        [this, onFail](const URApiError& error) {
            Log().Warn("OMX error, details: {0}", error.errorMessage);
            onFail();
        });
}

}  // namespace ZazaVediv::Framework
