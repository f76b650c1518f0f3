/*
 * Holds the state of a Facebook session: permissions, kind of login, the player and his friends.
 * Awake settles the permissions, Initialize or Login brings a session about, and Logout clears the
 * loaded data, so that GetMe and GetFriends return null until it is loaded again. Score and
 * Picture hand out helpers that live inside the service and call back into it for the player's id.
 */
#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Services/SocialNetwork/FacebookPlugins.h"
#include "Framework/Services/SocialNetwork/IFacebookService.h"

namespace ZazaVediv::Framework {

class FacebookService : public AbstractService, public IFacebookService {
  public:
    using Permissions = std::vector<std::string>;

    // The permissions that a login asks for. A limited login is used when the player does not want to be tracked,
    // unless it is disabled here.
    explicit FacebookService(Permissions readPermissions = {}, Permissions publishPermissions = {},
                             bool disableLimitedLogin = false);

    void Awake() override;
    void Start() override;

    void Initialize() override;
    void Login(Callback success, Engine::Callback<void(LoginFailureReason)> failure) override;
    void Logout(Callback success, Callback failure) override;
    bool IsLoggedIn() const override { return Engine::SocialNetwork::IsLoggedIn(); }
    bool IsLimitedLoginActive() const override;
    bool IsBound() const override;
    std::optional<FacebookToken> GetCurrentToken() const override;
    std::optional<std::string> GetUserId() const override;
    // Filled when LoadSelf gets its answer, so it can be null although IsLoggedIn is true.
    const FBUser* GetMe() const override { return _self ? &*_self : nullptr; }
    // Null means that no list has been loaded, an empty list that the answer named no friends.
    const std::vector<FBUser>* GetFriends() const override { return _friends ? &*_friends : nullptr; }
    const FBUser* GetFriend(const std::string& id) const override;
    void RefreshFriends() override;
    void SendAppRequest(Engine::SocialNetwork::AppRequest request,
                        Engine::Callback<void(const std::vector<std::string>&)> onComplete, Callback onFail) override;
    // ScoreImplementation calls this after the network has taken a new score.
    void UpdateFBScore() override { OnScoreUpdate.Raise(); }
    // The helper is a member, so the reference must not outlive the service.
    IFacebookScores& Score() override { return _score; }
    IFacebookPictures& Picture() override { return _picture; }

  private:
    void SetLimitedLoginIfNecessary();
    Permissions GetLimitedLoginAwarePermissions(const Permissions& permissions) const;
    LoginFailureReason GetFailureReason(const Engine::SocialNetwork::LoginResult& result, bool limitedLogin) const;
    bool HasPermissions(const std::string& permission) const;

    void HandleInitComplete();
    void HandleLoginCompleted();
    void HandleLoginFailed(LoginFailureReason reason, const std::string& errorMessage);
    // What the network answers after a logout is about somebody who is gone: nobody hears it.
    template <class Hear>
    auto UntilLogout(Hear hear);
    void LoadSelf();
    void LoadFriends();

    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IHBRLCoreComplianceService> _privacyService{this};

    // Kept unfiltered, because a login after a logout may be of the other kind and then filters
    // them afresh.
    const Permissions _readPermissions, _publishPermissions;
    const bool _disableLimitedLogin;
    Permissions _currentReadPermissions, _currentPublishPermissions;  // without those that a limited login never gives
    bool _requiresLimitedLogin = false;
    bool _limitedLoginCheckLock = false;  // the kind of login stays until a logout
    bool _detailedProfileFlag = false;
    // Goes up with each completed logout and never back, so that an answer can be matched with the
    // session in which it was asked for.
    int _logouts = 0;

    std::optional<FBUser> _self;
    std::optional<std::vector<FBUser>> _friends;
    ScoreImplementation _score{*this};
    PictureImplementation _picture{*this};
};

}  // namespace ZazaVediv::Framework
