#pragma once

#include <memory>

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
    void Start() override;
    void GetQJwtToken(std::function<void(const QJwtToken&)> onSuccess, std::function<void()> onError) override;
    void GetKJwtToken(std::function<void(const KJwtToken&)> onSuccess, std::function<void()> onError) override;
    void PostIAPScreen(const std::string& qid, std::function<void(const KPostIAPScreenResponse&)> onSuccess,
                       std::function<void()> onError) override;

  private:
    class CacheKQJwtTokensTask;

    void FetchQJwtToken(std::function<void(const QJwtToken&)> onSuccess, std::function<void()> onFail);
    void FetchKJwtToken(std::function<void(const KJwtToken&)> onSuccess, std::function<void()> onFail);

    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IPersistencyService> _persistencyService{this};
    std::string _qAppId;
    KeptToken<KJwtToken> _kJwtToken{"KJWT_TOKEN_KEY_generic"};
    KeptToken<QJwtToken> _qJwtToken{"QJWT_TOKEN_KEY_generic"};
    std::shared_ptr<CacheKQJwtTokensTask> _cachingTask;
};

}  // namespace ZazaVediv::Framework
