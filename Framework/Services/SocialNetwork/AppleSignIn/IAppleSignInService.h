#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Platform/PhoneAccount.h"
#include "Engine/Records/Fields.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

struct AppleUser {
    std::string name;
    std::string userId;
    std::string email;
};

enum class AppleSignInErrors { Unknown, Canceled, InvalidResponse, NotHandled, Failed };

// An account that moves from one maker to another, and so gets a new id.
struct SIWATransfer {
    std::string oldSIWAId;
    std::string newSIWAId;
    std::string status;  // "INITIAL" to "COMPLETED" or "FAILED"; only the server understands the steps between

    FIELDS(SIWATransfer, oldSIWAId, newSIWAId, status)
};

// Signs the player in with the account of his phone, and takes that account along when the game changes its maker. For
// whom that server's tokens are meant may stand in the configuration, as a list of std::string under
// "publisherMigrationAud" of the section "ctx/applesignin".
class IAppleSignInService : public IService {
  public:
    using Callback = Engine::Callback<void()>;
    using OnTransfers = Engine::Callback<void(const std::vector<SIWATransfer>&)>;

    Engine::Event<const Engine::PhoneAccount::Credential&> OnLoggedIn;
    Engine::Event<AppleSignInErrors, const std::string& /*errorMessage*/> OnError;
    Engine::Event<> OnLoggedOut;
    Engine::Event<> OnInitComplete;
    Engine::Event<> OnCredentialsRevoked;

    virtual void Initialize() = 0;
    // Tries it without asking the player, and asks him when that fails. An answer that belongs to another request is
    // dropped; then neither callback is called.
    virtual void Login(Callback success = nullptr, Engine::Callback<void(bool isCancelled)> failure = nullptr) = 0;
    virtual void Logout(Callback success = nullptr) = 0;
    virtual void GetIdCredentialState(Engine::Callback<void(Engine::PhoneAccount::CredentialState)> success,
                                      Callback failure) = 0;
    // Whether he signed in and it still holds.
    virtual bool IsBound() const = 0;
    virtual bool IsSupported() const = 0;
    // nullptr before he signed in.
    virtual const AppleUser* GetMe() const = 0;

    virtual void GetSIWATransfersForUser(OnTransfers success, Callback error) = 0;
    virtual void CompleteSIWATransfersForUser(OnTransfers success, Callback error) = 0;
};

}  // namespace ZazaVediv::Framework
