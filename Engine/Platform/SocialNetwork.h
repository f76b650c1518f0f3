#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Network/Http.h"

namespace Engine {

// Stands in for a social network's SDK. There is no network behind it: it starts, nobody is logged in, and every login
// is cancelled. Every answer comes in the next frame.
class SocialNetwork {
  public:
    using Texts = std::vector<std::string>;
    using OptionalText = std::optional<std::string>;

    // Proves a login with which the network may track the player.
    struct AccessToken {
        std::string text;
        std::string userId;
        Texts permissions;
    };
    // Proves a limited login, with which it may not. The nonce is that of the login request.
    struct AuthenticationToken {
        std::string text;
        std::string nonce;
    };
    struct Profile {
        std::string id;
        OptionalText imageUrl, name, firstName, middleName, lastName, email;
    };

    static void Initialize(std::function<void()> onComplete);
    static bool IsInitialized();

    enum class LoginKind { Read, Publish, Limited };
    struct LoginRequest {
        LoginKind kind;
        Texts permissions;
        std::string nonce;  // of a limited login
    };
    struct LoginResult {
        bool isCancelled = false;
        OptionalText error;
        std::optional<AuthenticationToken> token;
    };
    static void Login(LoginRequest request, std::function<void(const LoginResult&)> onEnd);
    // May throw.
    static void Logout() { script.logout(); }
    static bool IsLoggedIn() { return script.accessToken || script.authenticationToken; }
    static const std::optional<AccessToken>& CurrentAccessToken() { return script.accessToken; }
    static const std::optional<AuthenticationToken>& CurrentAuthenticationToken() { return script.authenticationToken; }
    static const std::optional<Profile>& CurrentProfile() { return script.profile; }

    // A request to the network's own interface, where everything lies under a path.
    struct Query {
        HttpMethod method = HttpMethod::Get;
        std::string path;
        HttpHeaders form;  // of a Post
    };
    struct Reply {
        OptionalText error;
        std::string text;
    };
    static void Ask(Query query, std::function<void(const Reply&)> onReply);

    // Lets the player invite friends in a dialog of the network.
    struct AppRequest {
        std::string message;
        std::optional<Texts> friendIds, filters, excludedIds;
        std::string data;
    };
    struct AppRequestResult {
        bool isCancelled = false;
        OptionalText error;
        std::optional<Texts> recipients;
    };
    static void Invite(AppRequest request, std::function<void(const AppRequestResult&)> onEnd);

    // What the network may do with the player's data. Country and state are the network's own numbers.
    static void SetDataProcessingOptions(const Texts& options, int country = 0, int state = 0) {
        script.setDataProcessingOptions(options, country, state);
    }
    static std::string ApplicationId() { return "0"; }
    // The address under which its pictures lie.
    static std::string Address() { return script.address; }

    // What the network would answer. Tests replace it.
    struct Script {
        std::optional<AccessToken> accessToken;
        std::optional<AuthenticationToken> authenticationToken;
        std::optional<Profile> profile;
        std::function<LoginResult(const LoginRequest&)> login = [](auto&) { return LoginResult{.isCancelled = true}; };
        std::function<void()> logout = [] {};
        std::function<Reply(const Query&)> ask = [](auto&) { return Reply{.error = "there is no network"}; };
        std::function<AppRequestResult(const AppRequest&)> invite = [](auto&) {
            return AppRequestResult{.isCancelled = true};
        };
        std::function<void(const Texts&, int, int)> setDataProcessingOptions = [](auto&, int, int) {};
        std::string address;
    };
    static Script script;
};

}  // namespace Engine
