/*
 * Keeps the two tokens, each in a KeptToken of its own, and the task that fetches them in advance.
 * Callers from outside come in through the Get methods, which cancel the task and then go the same
 * way as the Fetch methods.
 */
#pragma once

#include <memory>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/MakersServers/JwtTokens.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/TokenProxy/IQX7ProxyService.h"
#include "Framework/Services/TokenProxy/KeptToken.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// Fetches both tokens soon after the start, ahead of need, unless somebody asks for one before.
class QX7ProxyService : public AbstractService, public IQX7ProxyService {
  public:
    // The names under which the tokens lie in the stored settings. After a change of name the old
    // entry is not found, and a new token is fetched.
    static constexpr const char* kStoredKJwtToken = "KJWT_TOKEN_KEY_generic";
    static constexpr const char* kStoredQJwtToken = "QJWT_TOKEN_KEY_generic";

    void Start() override;
    void GetQJwtToken(Engine::Callback<void(const QJwtToken&)> onSuccess, Engine::Callback<void()> onError) override;
    void GetKJwtToken(Engine::Callback<void(const KJwtToken&)> onSuccess, Engine::Callback<void()> onError) override;
    void PostIAPScreen(const std::string& qid, Engine::Callback<void(const KPostIAPScreenResponse&)> onSuccess,
                       Engine::Callback<void()> onError) override;

  private:
    class CacheKQJwtTokensTask;

    // The caching task has to use this one: GetQJwtToken would cancel the very task that calls it.
    void FetchQJwtToken(Engine::Callback<void(const QJwtToken&)> onSuccess, Engine::Callback<void()> onFail);
    void FetchKJwtToken(Engine::Callback<void(const KJwtToken&)> onSuccess, Engine::Callback<void()> onFail);

    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IPersistencyService> _persistencyService{this};
    std::string _qAppId;
    KeptToken<KJwtToken> _kJwtToken{kStoredKJwtToken};
    KeptToken<QJwtToken> _qJwtToken{kStoredQJwtToken};
    // Null until Start has made it, so the Get methods must not be called earlier.
    std::shared_ptr<CacheKQJwtTokensTask> _cachingTask;
};

}  // namespace ZazaVediv::Framework
