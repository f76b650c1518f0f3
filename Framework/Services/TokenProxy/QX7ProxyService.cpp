/*
 * Gets two tokens from the token proxy: one for the user id, and a second one whose request
 * carries the first. Both go through a KeptToken each, so a request is sent when neither memory
 * nor the stored settings hold a valid token. Start has to come first: it reads the app id that
 * the second request needs and makes the caching task that the public getters cancel. That task
 * and PostIAPScreen use the private Fetch methods, which leave the task alone.
 */
#include "Framework/Services/TokenProxy/QX7ProxyService.h"

#include "Engine/Core/Ref.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/Network/UnifiedRest/URApiEndpoint.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Services/MakersServers/KQX7ParamManager.h"
#include "Framework/Services/TokenProxy/KApiRecords.h"

namespace ZazaVediv::Framework {
namespace {

using enum HttpMethod;
using TaskState = FrameControlledTaskExecutionState;

constexpr auto kProxy = &Servers::tokenProxy;

constexpr URApiEndpoint<KPostGetAuthTokenResponse> kAuthToken{kProxy, Post, "/get-auth-token"};
constexpr URApiEndpoint<KPostGetIntegrationAuthTokenResponse> kIntegrationAuthToken{kProxy, Post,
                                                                                    "/get-integration-auth-token"};
constexpr URApiEndpoint<KPostIAPScreenResponse> kIAPScreen{kProxy, Post, "/iap/screen",
                                                           URRequestOptionsFlags::CacheInMemory};

}  // namespace

// Tries again later and later when it fails.
class QX7ProxyService::CacheKQJwtTokensTask : public FrameControlledTaskRunnableAbstract {
  public:
    explicit CacheKQJwtTokensTask(QX7ProxyService& proxy) : _proxy(proxy) {}

    std::string Subject() const override { return "Caches both KJWT & QJWT tokens"; }
    // Half a second later, as the first use of a cipher takes a while and the game is still starting.
    int Options() const override { return FrameControlledTaskOptions::DelayFirstExecution; }
    // The first call starts the fetch, and later calls report what its callbacks have left in
    // _state. If the first request fails, one Run returns Retry and clears the state, and the Run
    // after that sends a new request.
    TaskState Run() override {
        if (*_state == TaskState::Retry) return *std::exchange(*_state, std::nullopt);
        if (*_state) return **_state;
        *_state = TaskState::InProgress;
        // A token that is already kept makes the callback run inside this call. The state is
        // therefore set to InProgress beforehand; set afterwards, it would overwrite Done and the
        // task would not end. The callbacks hold the state and not the task, so an answer that
        // comes after the task is gone still has a place to write to.
        _proxy->FetchQJwtToken([state = _state](const QJwtToken&) { *state = TaskState::Done; },
                               [state = _state] { *state = TaskState::Retry; });
        return TaskState::InProgress;
    }

  private:
    const Engine::Ref<QX7ProxyService> _proxy;
    // Of the request, once there is one; shared with it.
    const std::shared_ptr<std::optional<TaskState>> _state = std::make_shared<std::optional<TaskState>>();
};

void QX7ProxyService::Start() {
    _qAppId = KQX7ParamManager::GetQAppId();
    if (_qAppId.empty()) {
        throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceParametersAreNotSetInContext,
                                                 typeid(QX7ProxyService), "TarvoAppId");
    }
    // Made even when the proxy is left out, because both getters call Cancel on it without a
    // check. In that case it is just not pushed.
    _cachingTask = std::make_shared<CacheKQJwtTokensTask>(*this);
    if (Servers::Get().tokenProxy.IsLeftOut()) return;
    FrameControlledTaskManager::GlobalInstance().Push(_cachingTask, "CacheKQJwtTokens");
}

void QX7ProxyService::GetQJwtToken(Engine::Callback<void(const QJwtToken&)> onSuccess,
                                   Engine::Callback<void()> onError) {
    _cachingTask->Cancel();
    FetchQJwtToken(std::move(onSuccess), std::move(onError));
}

void QX7ProxyService::GetKJwtToken(Engine::Callback<void(const KJwtToken&)> onSuccess,
                                   Engine::Callback<void()> onError) {
    // This ends the background work although just the first of the two tokens is fetched here. If
    // the QJWT is not there yet, it is fetched when somebody asks for it.
    _cachingTask->Cancel();
    FetchKJwtToken(std::move(onSuccess), std::move(onError));
}

void QX7ProxyService::FetchKJwtToken(Engine::Callback<void(const KJwtToken&)> onSuccess,
                                     Engine::Callback<void()> onFail) {
    _kJwtToken.Get(*_persistencyService, std::move(onSuccess), std::move(onFail), [this](const auto& done) {
        kAuthToken.Send(
            {Engine::ToJson(KApiBaseRequestData(_userService->GetUserId()))},
            [done](const KPostGetAuthTokenResponse& response) { done(response.authToken); },
            [this, done](const URApiError& error) {
                Log().Warn("Cannot get KJWT token: {0}", error.errorMessage);
                // An empty text is how KeptToken learns of a failure: it stores nothing, and the
                // next Get tries again.
                done("");
            });
    });
}

void QX7ProxyService::FetchQJwtToken(Engine::Callback<void(const QJwtToken&)> onSuccess,
                                     Engine::Callback<void()> onFail) {
    _qJwtToken.Get(*_persistencyService, std::move(onSuccess), std::move(onFail), [this](const auto& done) {
        // Runs at once when a valid KJWT is kept, otherwise after the request for it.
        const auto exchange = [this, done](const KJwtToken& token) {
            kIntegrationAuthToken.Send(
                {Engine::ToJson(KIntegrationRequestData(_userService->GetUserId(), _qAppId)),
                 std::make_shared<KJwtToken>(token)},
                [done](const KPostGetIntegrationAuthTokenResponse& response) {
                    const std::string& text = response.integrationAuthToken;
                    // "JWT.abc" is kept as "abc", and a text without the prefix stays as it is. A
                    // bare "JWT." becomes empty and so counts as a failure.
                    done(text.starts_with("JWT.") ? text.substr(4) : text);
                },
                [this, done](const URApiError& error) {
                    Log().Warn("Cannot get QJWT token: {0}", error.errorMessage);
                    done("");
                });
        };
        // Without a KJWT the second request cannot be made, so its failure is passed on as a
        // failure of this token.
        FetchKJwtToken(exchange, [done] { done(""); });
    });
}

void QX7ProxyService::PostIAPScreen(const std::string& qid,
                                    Engine::Callback<void(const KPostIAPScreenResponse&)> onSuccess,
                                    Engine::Callback<void()> onError) {
    // onError is copied and not moved, as it is needed again below for the case that there is no
    // KJWT.
    const auto screen = [this, qid, onSuccess = std::move(onSuccess), onError](const KJwtToken& token) {
        kIAPScreen.Send({Engine::ToJson(KIntegrationRequestData(_userService->GetUserId(), _qAppId, qid)),
                         std::make_shared<KJwtToken>(token)},
                        onSuccess, [this, onError](const URApiError& error) {
                            Log().Warn("IAP Screen request has failed: {0}", error.errorMessage);
                            onError();
                        });
    };
    FetchKJwtToken(screen, onError);
}

}  // namespace ZazaVediv::Framework
