#include "Framework/Services/SocialNetwork/AppleSignIn/AppleSignInService.h"

#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/SignedRest/SignedEndpoint.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* AppleBoundKey = "appleBound";

// What the phone's errors mean, from its code 1000 on.
constexpr const char* kDescriptions[] = {
    "The authorization attempt failed for an unknown reason",
    "The user canceled the authorization attempt",
    "The authorization request received an invalid response",
    "The authorization request wasn't handled",
    "The authorization attempt failed",
};
constexpr int kFirstCode = 1000, kCancelled = 1001;

// The server that moves accounts

struct MigrationRequest : RestBaseRequest {
    using RestBaseRequest::RestBaseRequest;

    std::vector<std::string> audience = Context::GetInstance()
                                            .Read<std::vector<std::string>>("ctx/applesignin", "publisherMigrationAud")
                                            .value_or(std::vector<std::string>{"migration"});

    FIELDS_AND_BASE(MigrationRequest, RestBaseRequest, audience)
};
struct AuthenticateResponse : RestBaseResponse {
    std::string token;

    std::vector<std::string> SignedFields() const override { return {}; }
    FIELDS_AND_BASE(AuthenticateResponse, RestBaseResponse, token)
};
struct SIWATransfersResponse : RestBaseResponse {
    std::optional<std::vector<SIWATransfer>> transfers;

    std::vector<std::string> SignedFields() const override {
        std::vector<std::string> fields{std::to_string(responseTimestamp)};
        for (const auto& each : transfers.value_or(std::vector<SIWATransfer>())) {
            fields.insert(fields.end(), {each.oldSIWAId, each.newSIWAId, each.status});
        }
        return fields;
    }
    FIELDS_AND_BASE(SIWATransfersResponse, RestBaseResponse, transfers)
};

constexpr SignedApi kTransferApi{&Servers::accountTransfer, "SocialNetworkService", "4.7.0", 15};
constexpr SignedEndpoint<AuthenticateResponse> kAuthenticate{kTransferApi, "/authenticate", false};
constexpr SignedEndpoint<SIWATransfersResponse> kGetTransfers{kTransferApi, "/get-transfers-for-user"};
constexpr SignedEndpoint<SIWATransfersResponse> kCompleteTransfers{kTransferApi, "/complete-for-user"};

std::string NameOf(const Engine::PhoneAccount::Credential& credential) {
    const std::string parts[] = {credential.namePrefix, credential.givenName, credential.middleName,
                                 credential.familyName, credential.nameSuffix};
    return std::string(Engine::Text::Trim(Engine::Text::Join(parts, " ")));
}

}  // namespace

void AppleSignInService::Initialize() {
    Log().Debug("Initialising...");
    const auto forget = [this] {
        Log().Error("Credentials have been revoked, login again");
        _persistencyService->SetBool(AppleBoundKey, false);
        OnCredentialsRevoked.Raise();
    };
    if (IsSupported()) Account::OnRevoked.Subscribe(this, forget).Keep();
    Log().Debug("Init Complete");
    OnInitComplete.Raise();
}

// Signing in

void AppleSignInService::Login(Callback success, Engine::Callback<void(bool)> failure) {
    const Engine::Ref<AppleSignInService> self(this);
    const auto fail = [self, failure](const Account::Error& error) {
        failure(error.code == kCancelled);
        const int number = error.code - kFirstCode;
        const bool isKnown = number >= 0 && number < static_cast<int>(std::size(kDescriptions));
        if (!isKnown) self->Log().Warn("Unhandled Adapter enum property for AppleSignIn.");
        self->HandleError(isKnown ? static_cast<AppleSignInErrors>(number) : AppleSignInErrors::Unknown);
    };
    const auto askOwner = [self, success, fail](const Account::Error& error) {
        const bool isRefused = error.code == kCancelled && error.failureReason.empty() &&
                               error.domain == "com.apple.AuthenticationServices.AuthorizationError";
        if (isRefused) fail(error);
        else self->Ask(true, fail, success);
    };
    Ask(false, askOwner, success);
}

void AppleSignInService::Ask(bool asksOwner, Engine::Callback<void(const Account::Error&)> onError, Callback success) {
    const std::string way = asksOwner ? "Login" : "Quick Login";
    Log().Debug("{0} Started", way);
    const std::string milliseconds = std::to_string(Engine::DateTime::Now().GetParts().ticks / 10'000);
    const std::string state = "KG_SNS_STATE_" + milliseconds;
    const auto end = [self = Engine::Ref(*this), way, state, onError = std::move(onError),
                      success = std::move(success)](const Account::Answer& answer) {
        if (!answer.credential) {
            const auto& [code, domain, description, reason] = answer.error;
            self->Log().Debug("{0} Error: {1} {2} {3} {4}", way, description, code, domain, reason);
            return onError(answer.error);
        }
        if (answer.credential->state != state) {
            return self->Log().Debug("State is not valid that received by {0}. State: {1}", way,
                                     answer.credential->state);
        }
        self->_self = {NameOf(*answer.credential), answer.credential->userId, answer.credential->email};
        success();
        self->HandleLoginCompleted(*answer.credential);
    };
    Account::Login({asksOwner, "KG_SNS_NONCE_" + milliseconds, state}, end);
}

void AppleSignInService::HandleLoginCompleted(const Account::Credential& credential) {
    Log().Debug("Login Complete");
    _persistencyService->SetBool(AppleBoundKey, true);
    OnLoggedIn.Raise(credential);
}

void AppleSignInService::HandleError(AppleSignInErrors error) {
    Log().Error("There was an error in Apple Adapter Service");
    _persistencyService->SetBool(AppleBoundKey, false);
    OnError.Raise(error, Engine::RowOf(kDescriptions, error));
}

void AppleSignInService::Logout(Callback success) {
    Log().Debug("Logout");
    _persistencyService->SetBool(AppleBoundKey, false);
    OnLoggedOut.Raise();
    success();
}

void AppleSignInService::GetIdCredentialState(Engine::Callback<void(Account::CredentialState)> success,
                                              Callback failure) {
    if (!_self || _self->userId.empty()) {
        failure();
        return;
    }
    const auto tell = [success = std::move(success),
                       failure = std::move(failure)](std::optional<Account::CredentialState> state) {
        if (state && success) success(*state);
        if (!state && failure) failure();
    };
    Account::AskCredentialState(_self->userId, tell);
}

bool AppleSignInService::IsBound() const { return _persistencyService->GetBool(AppleBoundKey); }

// Moving the account

void AppleSignInService::WithToken(Engine::Callback<void(const PublisherMigrationToken&)> call, Callback error) {
    const auto authenticate = [this](const auto& done) {
        kAuthenticate.Post(
            MigrationRequest(_userService->GetUserId(), kTransferApi.sdkVersion),
            [done](const AuthenticateResponse& response) { done(response.token); },
            [done](const RestErrorResponse&) { done(""); });
    };
    _publisherMigrationAuthToken.Get(*_persistencyService, std::move(call), std::move(error), authenticate);
}

template <class Endpoint>
void AppleSignInService::AskForTransfers(const Endpoint& endpoint, OnTransfers success, Callback error) {
    const auto ask = [=, this](const PublisherMigrationToken& token) {
        endpoint.Post(
            MigrationRequest(_userService->GetUserId(), kTransferApi.sdkVersion),
            [success](const SIWATransfersResponse& response) {
                success(response.transfers.value_or(std::vector<SIWATransfer>()));
            },
            [error](const RestErrorResponse&) { error(); }, {{"Authorization", token.GetAuthorizationHeaderValue()}});
    };
    WithToken(ask, error);
}

void AppleSignInService::GetSIWATransfersForUser(OnTransfers success, Callback error) {
    AskForTransfers(kGetTransfers, std::move(success), std::move(error));
}

void AppleSignInService::CompleteSIWATransfersForUser(OnTransfers success, Callback error) {
    AskForTransfers(kCompleteTransfers, std::move(success), std::move(error));
}

}  // namespace ZazaVediv::Framework
