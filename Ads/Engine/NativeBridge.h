#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Engine/Core/Event.h"

namespace Tarvo::Ads {

// An object of the ads SDK, of which we know no more than its class and number.
struct NativeObject {
    virtual ~NativeObject() = default;
    std::string className;
    int32_t hash = 0;
};
using NativeHandle = std::shared_ptr<NativeObject>;

// What is given to the SDK and comes back from it; nothing is the first kind.
using NativeValue = std::variant<std::monostate, bool, int32_t, int64_t, std::string, NativeHandle>;
using NativeArguments = std::vector<NativeValue>;
// Nothing for an empty text.
inline NativeValue TextOrNull(const std::string& text) { return text.empty() ? NativeValue() : NativeValue(text); }

// An ads SDK, as the bridge calls it. A method that it does not know gives nothing.
class NativeSdk {
  public:
    virtual ~NativeSdk() = default;
    virtual NativeHandle Construct(const std::string& className, const NativeArguments& arguments) = 0;
    virtual NativeValue CallStatic(std::string_view method, const NativeArguments& arguments) = 0;
    virtual NativeValue Call(NativeObject& object, std::string_view method, const NativeArguments& arguments) = 0;
    // Whether it ever has one, so that players may want to be free of them.
    virtual bool HasInterstitials() const { return true; }
};

// The only connection to the ads SDK. Methods are called by name. The SDK answers with messages, which arrive in order
// in later frames, never inside a call.
class NativeBridge {
  public:
    // Without an SDK all calls do nothing and give nothing.
    static void Load(std::shared_ptr<NativeSdk> sdk);

    static NativeHandle Construct(const std::string& className, const NativeArguments& arguments = {});
    // A method of the SDK itself.
    static NativeValue CallStatic(std::string_view method, const NativeArguments& arguments = {});
    // Without an object nothing is called.
    static NativeValue Call(const NativeHandle& object, std::string_view method, const NativeArguments& arguments = {});
    // Not without an SDK.
    static bool HasInterstitials();
    // The answer as the kind that the caller knows it to be; another kind reads as nothing of it.
    template <class T>
    static T As(const NativeValue& value) {
        const T* found = std::get_if<T>(&value);
        return found ? *found : T{};
    }

    // Every call as a text, "showRewardedAd(#3, CastSpell)", before it is made. Of tokens it says nothing.
    static Engine::Event<const std::string&> OnCall;

    // For the SDK: calls the receiver's method of that name, in a later frame, or when the program ends before that.
    static void SendMessage(std::string method, std::string text);
    // For the SDK: calls the receiver now, for all that was sent and not heard yet.
    static void DeliverMessages();
    using Receiver = std::function<void(const std::string& method, const std::string& text)>;
    static void SetReceiver(Receiver receiver);
};

}  // namespace Tarvo::Ads
