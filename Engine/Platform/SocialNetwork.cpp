#include "Engine/Platform/SocialNetwork.h"

#include "Engine/Core/Application.h"

namespace Engine {

static bool isInitialized = false;

SocialNetwork::Script SocialNetwork::script;

void SocialNetwork::Initialize(std::function<void()> onComplete) {
    NextFrame([onComplete = std::move(onComplete)] {
        isInitialized = true;
        onComplete();
    });
}

bool SocialNetwork::IsInitialized() { return isInitialized; }

void SocialNetwork::Login(LoginRequest request, std::function<void(const LoginResult&)> onEnd) {
    NextFrame([request = std::move(request), onEnd = std::move(onEnd)] { onEnd(script.login(request)); });
}

void SocialNetwork::Ask(Query query, std::function<void(const Reply&)> onReply) {
    NextFrame([query = std::move(query), onReply = std::move(onReply)] { onReply(script.ask(query)); });
}

void SocialNetwork::Invite(AppRequest request, std::function<void(const AppRequestResult&)> onEnd) {
    NextFrame([request = std::move(request), onEnd = std::move(onEnd)] { onEnd(script.invite(request)); });
}

}  // namespace Engine
