/*
 * Lets `script` answer each call through NextFrame(), so no callback runs inside the call that
 * asked.
 */
#include "Engine/Platform/PhoneAccount.h"

#include "Engine/Core/Application.h"

namespace Engine {

Event<> PhoneAccount::OnRevoked;
PhoneAccount::Script PhoneAccount::script;

void PhoneAccount::Login(Request request, std::function<void(const Answer&)> onEnd) {
    // The script is read only in that later frame, so one set after this call still answers it.
    NextFrame([request = std::move(request), onEnd = std::move(onEnd)] { onEnd(script.login(request)); });
}

void PhoneAccount::AskCredentialState(std::string userId,
                                      std::function<void(std::optional<CredentialState>)> onAnswer) {
    NextFrame(
        [userId = std::move(userId), onAnswer = std::move(onAnswer)] { onAnswer(script.credentialState(userId)); });
}

}  // namespace Engine
