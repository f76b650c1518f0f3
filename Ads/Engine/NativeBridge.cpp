/*
 * Passes calls by name to the loaded SDK and brings its messages back to one receiver. A method
 * call is first told to OnCall as text, then made; without an SDK it gives nothing. Messages come
 * back through a shared list: SendMessage adds one and books its delivery for the next frame, and
 * whichever delivery comes first takes it off the list, so that no message is heard twice.
 */
#include "Ads/Engine/NativeBridge.h"

#include <utility>

#include "Engine/Core/Application.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Twofold.h"

namespace Tarvo::Ads {
namespace {

using Engine::Text::Format;

std::shared_ptr<NativeSdk> sdk;
NativeBridge::Receiver receiver;

struct Spoken {
    std::string operator()(std::monostate) const { return "null"; }
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(const NativeHandle& object) const {
        return object ? Format("#{0}", object->hash) : std::string("null");
    }
    // Takes the bool and the integers; the overloads above win for their own types.
    template <class T>
    std::string operator()(T value) const {
        return Format("{0}", value);
    }
};

// Goes by the name alone and hides every argument: setFacebookToken is told as
// "setFacebookToken(...)".
bool IsSecret(std::string_view method) { return method.ends_with("Token") || method == "setUserAuthInfo"; }

struct Message {
    std::string method, text;
};
std::vector<std::shared_ptr<const Message>> messages;  // that nobody has heard yet
Engine::Connection quitting;

void Deliver(const std::shared_ptr<const Message>& message) {
    // Erasing by pointer finds this very message, even among equal texts. One already delivered,
    // or cleared by Load, is no longer in the list and does nothing; without a receiver it is
    // dropped.
    if (std::erase(messages, message) > 0 && receiver) receiver(message->method, message->text);
}

void TellCall(std::string_view method, const NativeArguments& arguments) {
    if (!NativeBridge::OnCall.HasListeners()) return;
    std::string text(method);
    text += '(';
    for (const NativeValue& argument : arguments) {
        if (!text.ends_with('(')) text += ", ";
        text += IsSecret(method) ? "..." : std::visit(Spoken(), argument);
    }
    NativeBridge::OnCall.Raise(text + ')');
}

}  // namespace

Engine::Event<const std::string&> NativeBridge::OnCall;

void NativeBridge::Load(std::shared_ptr<NativeSdk> loaded) {
    sdk = std::move(loaded);
    messages.clear();
    quitting = Engine::Application::OnQuit.Subscribe(nullptr, DeliverMessages);
}

NativeHandle NativeBridge::Construct(const std::string& className, const NativeArguments& arguments) {
    return sdk ? sdk->Construct(className, arguments) : nullptr;
}

NativeValue NativeBridge::CallStatic(std::string_view method, const NativeArguments& arguments) {
    if (!sdk) return {};
    TellCall(method, arguments);
    return sdk->CallStatic(method, arguments);
}

NativeValue NativeBridge::Call(const NativeHandle& object, std::string_view method, const NativeArguments& arguments) {
    if (!sdk || !object) return {};
    TellCall(method, arguments);
    return sdk->Call(*object, method, arguments);
}

bool NativeBridge::HasInterstitials() { return sdk && sdk->HasInterstitials(); }

void NativeBridge::SendMessage(std::string method, std::string text) {
    const auto message = std::make_shared<const Message>(Message{std::move(method), std::move(text)});
    messages.push_back(message);
    const Engine::TurnOfGame turn;
    Engine::NextFrame([message] { Deliver(message); });
}

void NativeBridge::DeliverMessages() {
    // Goes through a copy, because Deliver erases from the list and the receiver may send more;
    // what is sent meanwhile waits for its own frame.
    for (const auto& message : std::vector(messages)) {
        Engine::Guarded("message of the ads SDK", [&] { Deliver(message); });
    }
}

void NativeBridge::SetReceiver(Receiver hears) { receiver = std::move(hears); }

}  // namespace Tarvo::Ads
