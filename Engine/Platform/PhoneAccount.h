#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Core/Event.h"

namespace Engine {

// Signs the player in with the account that a phone's owner has at its maker. A desktop has none, so here every attempt
// fails. Every answer comes in the next frame.
class PhoneAccount {
  public:
    struct Credential {
        std::string userId;
        std::string state;  // of the request that it answers
        std::string email;
        std::string namePrefix, givenName, middleName, familyName, nameSuffix;
    };
    struct Error {
        int code = 1000;
        std::string domain, description, failureReason;
    };
    struct Request {
        bool asksOwner = false;  // in a dialog, for his name and mail address, too; else only what he agreed to before
        std::string nonce;
        std::string state;
    };
    // Exactly one of the two is set.
    struct Answer {
        std::optional<Credential> credential;
        Error error;
    };
    static void Login(Request request, std::function<void(const Answer&)> onEnd);

    enum class CredentialState { Revoked, Authorized, NotFound, Transferred };
    // Nothing when that cannot be found out.
    static void AskCredentialState(std::string userId, std::function<void(std::optional<CredentialState>)> onAnswer);

    static bool IsSupported() { return script.isSupported; }
    // The owner no longer lets the program use his account.
    static Event<> OnRevoked;

    // What a phone would answer. Tests replace it.
    struct Script {
        bool isSupported = false;
        std::function<Answer(const Request&)> login = [](auto&) { return Answer(); };
        std::function<std::optional<CredentialState>(const std::string&)> credentialState = [](auto&) {
            return std::nullopt;
        };
    };
    static Script script;
};

}  // namespace Engine
