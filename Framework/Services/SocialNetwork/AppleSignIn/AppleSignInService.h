#pragma once

#include <optional>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/SocialNetwork/AppleSignIn/IAppleSignInService.h"
#include "Framework/Services/SocialNetwork/AppleSignIn/PublisherMigrationToken.h"
#include "Framework/Services/TokenProxy/KeptToken.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

class AppleSignInService : public AbstractService, public IAppleSignInService {
  public:
    static constexpr const char* kStoredToken = "PublisherMigrationAuthToken";

    void Initialize() override;
    void Login(Callback success, Engine::Callback<void(bool)> failure) override;
    void Logout(Callback success) override;
    void GetIdCredentialState(Engine::Callback<void(Engine::PhoneAccount::CredentialState)> success,
                              Callback failure) override;
    bool IsBound() const override;
    bool IsSupported() const override { return Engine::PhoneAccount::IsSupported(); }
    const AppleUser* GetMe() const override { return _self ? &*_self : nullptr; }
    void GetSIWATransfersForUser(OnTransfers success, Callback error) override;
    void CompleteSIWATransfersForUser(OnTransfers success, Callback error) override;

  private:
    using Account = Engine::PhoneAccount;

    void Ask(bool asksOwner, Engine::Callback<void(const Account::Error&)> onError, Callback success);
    void HandleLoginCompleted(const Account::Credential& credential);
    void HandleError(AppleSignInErrors error);

    void WithToken(Engine::Callback<void(const PublisherMigrationToken&)> call, Callback error);
    template <class Endpoint>
    void AskForTransfers(const Endpoint& endpoint, OnTransfers success, Callback error);

    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IUserService> _userService{this};
    std::optional<AppleUser> _self;
    KeptToken<PublisherMigrationToken> _publisherMigrationAuthToken{kStoredToken};
};

}  // namespace ZazaVediv::Framework
