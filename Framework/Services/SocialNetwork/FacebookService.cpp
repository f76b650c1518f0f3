/*
 * Runs the player's Facebook session: initialization, login, logout, and the loading of his own
 * data and his friends. Awake settles whether the login is standard or limited and filters the
 * permissions. Initialize leads to HandleInitComplete, which resumes an existing session or logs a
 * bound player in again. That path and Login meet in HandleLoginCompleted, which stores the bound
 * flag, raises the event, informs the CCPA listener and starts LoadSelf, from which LoadFriends
 * follows. Logout clears this state and raises a counter by which late answers are recognized and
 * dropped.
 */
#include "Framework/Services/SocialNetwork/FacebookService.h"

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Ref.h"
#include "Engine/Platform/Reachability.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/SocialNetwork/FacebookCoreCCPAListenerService.h"

namespace ZazaVediv::Framework {

using Engine::SocialNetwork;

namespace {

constexpr const char* FacebookBoundKey = "facebookBound";
constexpr const char* FacebookLoginTypeKey = "facebookLoginTypeKey";
// Stored as a number, 0 to 2 in this order, so reordering would change the meaning of stored
// values.
enum class FacebookLoginType { Undetermined, StandardLogin, LimitedLogin };

constexpr const char* kPublicProfile = "public_profile";
constexpr const char* kUserFriends = "user_friends";
constexpr const char* kLimitedLoginPermissions[] = {"gaming_profile", "gaming_user_picture", "email", kPublicProfile};

// Proves that a limited login answers the question of this run.
const std::string& Nonce() {
    // Made at the first call and then fixed for the run. Login sends it and GetFailureReason
    // compares it with the token, which works because both get the same text.
    static const std::string nonce = CryptoExtensions::ToMD5(Engine::DateTime::Now().Format("MM/dd/yyyy HH:mm:ss"));
    return nonce;
}

}  // namespace

FacebookService::FacebookService(Permissions readPermissions, Permissions publishPermissions, bool disableLimitedLogin)
    : _readPermissions(std::move(readPermissions)),
      _publishPermissions(std::move(publishPermissions)),
      _disableLimitedLogin(disableLimitedLogin) {}

void FacebookService::Awake() {
    _detailedProfileFlag =
        Context::GetInstance().Read<bool>("SocialNetworkService", "FacebookDetailedProfileFlag").value_or(false);
    SetLimitedLoginIfNecessary();
}

void FacebookService::Start() {
    ServiceUtils::LoadDependency<FacebookCoreCCPAListenerService>(std::make_shared<FacebookCoreCCPAListenerService>());
}

void FacebookService::Initialize() {
    Log().Debug("Initiating...");
    SocialNetwork::Initialize([self = Engine::Ref(*this)] { self->HandleInitComplete(); });
}

void FacebookService::HandleInitComplete() {
    Log().Debug("Init completed");
    OnInitComplete.Raise();
    if (IsLoggedIn()) return HandleLoginCompleted();
    Log().Debug("User is not logged in");
    // Nobody asked for this login, hence no callbacks; without a network the attempt is left out.
    if (IsBound() && Engine::CurrentReachability() != Engine::Reachability::None) Login(nullptr, nullptr);
}

// Which kind of login

void FacebookService::SetLimitedLoginIfNecessary() {
    // Locked until Logout, so that a consent changed during a session does not switch the kind of
    // login in its midst.
    if (_limitedLoginCheckLock) return;
    // Has to come before the two filters, because they ask IsLimitedLoginActive, which reads it.
    _requiresLimitedLogin = _privacyService->IsAppleAppTrackingTransparencyConsentDeniedOrRestricted();
    _currentReadPermissions = GetLimitedLoginAwarePermissions(_readPermissions);
    _currentPublishPermissions = GetLimitedLoginAwarePermissions(_publishPermissions);
    Log().Debug("Facebook will use {0} Login.", IsLimitedLoginActive() ? "Limited" : "Standard");
    _limitedLoginCheckLock = true;
}

bool FacebookService::IsLimitedLoginActive() const {
    using enum FacebookLoginType;
    // A stored type of 1 or 2 decides alone. With 0 the login is limited if tracking was refused
    // and the limited kind is not disabled; refused but disabled gives a standard login.
    const auto type = static_cast<FacebookLoginType>(_persistencyService->GetInt(FacebookLoginTypeKey));
    return type == LimitedLogin || (type != StandardLogin && _requiresLimitedLogin && !_disableLimitedLogin);
}

FacebookService::Permissions FacebookService::GetLimitedLoginAwarePermissions(const Permissions& permissions) const {
    if (!IsLimitedLoginActive()) return permissions;
    Permissions left;
    for (const std::string& permission : permissions) {
        // Under a limited login {"public_profile", "user_friends"} shrinks to {"public_profile"},
        // and so LoadSelf will not go on to the friends.
        if (std::ranges::count(kLimitedLoginPermissions, permission)) left.push_back(permission);
        else Log().Warn("{0} permission removed from your requesting list due to limited login", permission);
    }
    return left;
}

// Login and logout

void FacebookService::Login(Callback success, Engine::Callback<void(LoginFailureReason)> failure) {
    if (!SocialNetwork::IsInitialized()) {
        Log().Debug("Not yet initialized. Will init again!");
        return Initialize();
    }
    SetLimitedLoginIfNecessary();
    const bool limitedLogin = IsLimitedLoginActive();
    Log().Debug("Login in progress with {0} Login.", limitedLogin ? "Limited" : "Standard");
    // Captures limitedLogin, so that the result is judged by the kind of login that was started.
    const auto end = [self = Engine::Ref(*this), limitedLogin, success = std::move(success),
                      failure = std::move(failure)](const SocialNetwork::LoginResult& result) {
        const LoginFailureReason reason = self->GetFailureReason(result, limitedLogin);
        if (reason == LoginFailureReason::None) {
            // Comes first, so that the bound flag is stored and the event raised before the
            // caller's success runs.
            self->HandleLoginCompleted();
            success();
        } else {
            self->HandleLoginFailed(reason, result.error.value_or(""));
            failure(reason);
        }
    };
    using enum SocialNetwork::LoginKind;
    SocialNetwork::Login({limitedLogin ? Limited : Read, _currentReadPermissions, limitedLogin ? Nonce() : ""}, end);
}

LoginFailureReason FacebookService::GetFailureReason(const SocialNetwork::LoginResult& result,
                                                     bool limitedLogin) const {
    using enum LoginFailureReason;
    // The order decides: a cancelled login that also carries an error counts as cancelled, and the
    // nonce is compared only once the network reports a login.
    if (result.isCancelled) return UserCancelled;
    if (result.error) return RequestError;
    if (!IsLoggedIn()) return ApiNotLoggedIn;
    if (limitedLogin && (!result.token || result.token->nonce != Nonce())) return RequestNonceNotMatched;
    return None;
}

void FacebookService::HandleLoginCompleted() {
    // Listeners of the event run inside the try. If one throws, the remaining steps are skipped,
    // but Login still reaches its success callback.
    try {
        Log().Debug("Login complete");
        _persistencyService->SetBool(FacebookBoundKey, true, true);
        OnLoggedIn.Raise(GetCurrentToken());
        ServiceLocator& locator = ServiceLocator::Instance();
        if (locator.HasService<FacebookCoreCCPAListenerService>()) {
            locator.GetService<FacebookCoreCCPAListenerService>().RunPostFacebookInit();
        }
        if (HasPermissions(kPublicProfile)) LoadSelf();
    } catch (const std::exception& exception) {
        Log().Error("Facebook Login Completed event got unexpected exception: {0}", exception.what());
    }
}

void FacebookService::HandleLoginFailed(LoginFailureReason reason, const std::string& errorMessage) {
    Log().Warn("Facebook failed to log in. failure reason: {0}. Has read permissions: {1}. Error Message: {2}",
               Engine::EnumName(reason), _currentReadPermissions.empty() ? "NO" : "YES", errorMessage);
    try {
        OnLoginFailed.Raise(reason, errorMessage);
    } catch (const std::exception& exception) {
        Log().Error("Facebook Login Failed event got unexpected exception: {0}", exception.what());
    }
}

void FacebookService::Logout(Callback success, Callback failure) {
    Log().Debug("Logout in progress...");
    try {
        // If this throws, the player stays bound and the loaded data is kept.
        SocialNetwork::Logout();
    } catch (const std::exception& exception) {
        Log().Error("Facebook logout call got unexpected exception: {0}", exception.what());
        failure();
        return;
    }
    _persistencyService->SetBool(FacebookBoundKey, false);
    // With the type back at 0 and the lock open, the next login chooses its kind from the consent
    // of that moment.
    _persistencyService->SetInt(FacebookLoginTypeKey, static_cast<int>(FacebookLoginType::Undetermined), true);
    _limitedLoginCheckLock = false;
    ++_logouts;
    // Pointers got from GetMe, GetFriends and GetFriend end here. Cleared before OnLoggedOut, so
    // that its listeners no longer find the old player.
    _self.reset();
    _friends.reset();
    OnLoggedOut.Raise();
    success();
}

bool FacebookService::IsBound() const { return _persistencyService->GetBool(FacebookBoundKey); }

// Who he is

std::optional<FacebookToken> FacebookService::GetCurrentToken() const {
    if (IsLimitedLoginActive()) return SocialNetwork::CurrentAuthenticationToken();
    return SocialNetwork::CurrentAccessToken();
}

std::optional<std::string> FacebookService::GetUserId() const {
    // A limited login is identified by its profile, a standard one by its access token; without
    // that source there is no id.
    if (IsLimitedLoginActive()) {
        const auto& profile = SocialNetwork::CurrentProfile();
        return profile ? std::optional(profile->id) : std::nullopt;
    }
    const auto& token = SocialNetwork::CurrentAccessToken();
    return token ? std::optional(token->userId) : std::nullopt;
}

// A standard login is checked against the permissions in its token. For a limited one
// public_profile counts once the profile has a name, and other permissions count if they were
// requested.
bool FacebookService::HasPermissions(const std::string& permission) const {
    if (!IsLimitedLoginActive()) {
        const auto& token = SocialNetwork::CurrentAccessToken();
        return token && std::ranges::count(token->permissions, permission) > 0;
    }
    if (permission == kPublicProfile) {
        const auto& profile = SocialNetwork::CurrentProfile();
        return profile && profile->name;
    }
    return std::ranges::count(_currentReadPermissions, permission) > 0 ||
           std::ranges::count(_currentPublishPermissions, permission) > 0;
}

// The pointer leads into _friends and holds until the friends are loaded again or Logout clears
// them.
const FBUser* FacebookService::GetFriend(const std::string& id) const {
    if (!_friends) return nullptr;
    const auto found = std::ranges::find(*_friends, id, &FBUser::id);
    return found == _friends->end() ? nullptr : &*found;
}

void FacebookService::RefreshFriends() {
    if (!IsLoggedIn()) return Log().Warn("RefreshFriends() cannot be call before Login().");
    // The friends follow from LoadSelf, if user_friends is among the permissions.
    if (HasPermissions(kPublicProfile)) return LoadSelf();
    Log().Error("To get self information, Login() method must be initialized with '{0}' permission.", kPublicProfile);
}

template <class Hear>
auto FacebookService::UntilLogout(Hear hear) {
    // A request begun with _logouts at 0 carries that 0; after a logout the count is 1 and the
    // answer is dropped. Asking whether somebody is logged in would not do, since a new login may
    // have followed by then.
    return [self = Engine::Ref(*this), logouts = _logouts, hear = std::move(hear)](const auto& answer) {
        if (self->_logouts == logouts) hear(answer);
    };
}

void FacebookService::LoadSelf() {
    const auto keep = UntilLogout([this](const FBUser& user) {
        _self = user;
        OnSelfLoad.Raise();
        // Asked for after the player's own data is in, so OnSelfLoad precedes OnFriendsLoad, and a
        // failed self load leaves the friends as they were.
        if (HasPermissions(kUserFriends)) LoadFriends();
    });
    const auto fail = UntilLogout([this](const std::string& error) {
        Log().Warn("An error occurred while loading FB 'me' info: {0}", error);
        OnSelfLoadFailed.Raise(error);
    });
    FacebookRequests::GetMe(IsLimitedLoginActive(), _detailedProfileFlag, keep, fail);
}

void FacebookService::LoadFriends() {
    const auto keep = UntilLogout([this](const std::vector<FBUser>& friends) {
        _friends = friends;
        OnFriendsLoad.Raise();
    });
    const auto fail = UntilLogout([this](const std::string& error) {
        Log().Warn("An error occurred while fetching user friends info: {0}", error);
        OnFriendsLoadFailed.Raise(error);
    });
    FacebookRequests::GetFriends(IsLimitedLoginActive(), keep, fail);
}

void FacebookService::SendAppRequest(SocialNetwork::AppRequest request,
                                     Engine::Callback<void(const std::vector<std::string>&)> onComplete,
                                     Callback onFail) {
    const auto end = [onComplete = std::move(onComplete),
                      onFail = std::move(onFail)](const SocialNetwork::AppRequestResult& result) {
        // Sent means not cancelled, no error text and at least one recipient. An error that is
        // present but empty does not count as one.
        const bool isSent = !result.isCancelled && result.error.value_or("").empty() && result.recipients &&
                            !result.recipients->empty();
        if (isSent && onComplete) onComplete(*result.recipients);
        if (!isSent && onFail) onFail();
    };
    SocialNetwork::Invite(std::move(request), end);
}

}  // namespace ZazaVediv::Framework
