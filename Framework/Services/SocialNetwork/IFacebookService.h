#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Platform/SocialNetwork.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

class IFacebookScores;
class IFacebookPictures;

// Somebody at the social network.
struct FBUser {
    std::string id;
    std::string name;
    std::string rawData;  // all that the network tells, as JSON; only of the player himself
};

enum class LoginFailureReason { None, UserCancelled, RequestError, ApiNotLoggedIn, RequestNonceNotMatched };

// What proves the player's login to others.
class FacebookToken {
  public:
    using Access = Engine::SocialNetwork::AccessToken;
    using Authentication = Engine::SocialNetwork::AuthenticationToken;

    FacebookToken(Access token) : _token(std::move(token)) {}
    FacebookToken(Authentication token) : _token(std::move(token)) {}

    // The network's own token, if it is of that type.
    template <class Token>
    const Token* GetTokenObject() const {
        return std::get_if<Token>(&_token);
    }
    const std::string& GetTokenString() const {
        return std::visit([](const auto& token) -> const std::string& { return token.text; }, _token);
    }
    bool IsLimitedLoginAuthenticationToken() const { return std::holds_alternative<Authentication>(_token); }

  private:
    std::variant<Access, Authentication> _token;
};

// The player's login at the social network, and the data that it gives access to. A login that was made once is
// restored at every start. Under a limited login the network may not track the player; it shows less of him, and none
// of his friends.
class IFacebookService : public IService {
  public:
    using Callback = Engine::Callback<void()>;

    Engine::Event<const std::optional<FacebookToken>&> OnLoggedIn;
    Engine::Event<LoginFailureReason, const std::string& /*errorMessage*/> OnLoginFailed;
    Engine::Event<> OnSelfLoad;
    Engine::Event<const std::string& /*errorMessage*/> OnSelfLoadFailed;
    Engine::Event<> OnFriendsLoad;
    Engine::Event<const std::string& /*errorMessage*/> OnFriendsLoadFailed;
    Engine::Event<> OnLoggedOut;
    Engine::Event<> OnScoreUpdate;
    Engine::Event<> OnInitComplete;

    virtual void Initialize() = 0;
    // Before the network's own part has started, the wish is forgotten and neither callback is called.
    virtual void Login(Callback success = nullptr, Engine::Callback<void(LoginFailureReason)> failure = nullptr) = 0;
    virtual void Logout(Callback success = nullptr, Callback failure = nullptr) = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual bool IsLimitedLoginActive() const = 0;
    // Whether he logged in once and has not logged out since.
    virtual bool IsBound() const = 0;

    virtual std::optional<FacebookToken> GetCurrentToken() const = 0;
    virtual std::optional<std::string> GetUserId() const = 0;
    // nullptr until they have been loaded.
    virtual const FBUser* GetMe() const = 0;
    virtual const std::vector<FBUser>* GetFriends() const = 0;
    virtual const FBUser* GetFriend(const std::string& id) const = 0;
    // Loads the player and then his friends anew, as far as he allows that.
    virtual void RefreshFriends() = 0;

    // Lets the player invite friends.
    virtual void SendAppRequest(Engine::SocialNetwork::AppRequest request,
                                Engine::Callback<void(const std::vector<std::string>& recipientIds)> onComplete,
                                Callback onFail) = 0;
    // Tells everybody that a score has changed.
    virtual void UpdateFBScore() = 0;
    virtual IFacebookScores& Score() = 0;
    virtual IFacebookPictures& Picture() = 0;
};

}  // namespace ZazaVediv::Framework
