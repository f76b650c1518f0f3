/*
 * Passes settings, run control and questions to the SDK as calls of native static methods by name,
 * and turns the SDK's text messages into typed events. Nothing about the SDK's state is kept here,
 * so Started, Paused and the getters ask the SDK again at each call. In the other direction the On
 * functions take a message apart and raise the matching event once its parts are there.
 * Environment and mediator travel as the names of their enumerators, so renaming an enumerator
 * changes what the SDK receives.
 */
#include "Ads/Engine/AdsRunner.h"

#include "Ads/Engine/NativeBridge.h"
#include "Ads/Engine/NativeRecord.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Ads {

AdsRunner::SdkEvent AdsRunner::SessionStartSuccess, AdsRunner::SessionStartFailure,
    AdsRunner::MediatorSdkInitializationFinished;
Engine::Event<const std::string&> AdsRunner::RequestIDFATrackingAuthorizationCompletion;
Engine::Event<const std::string&, const std::string&> AdsRunner::DidTrackImpression;
Engine::Event<const AdImpressionData&> AdsRunner::DidTrackImpressionData;
Engine::Event<const TrackContext&> AdsRunner::MakeTrackCall;

std::string TrackContext::ToText() const {
    // The names follow the order of the fields in a message, and there must be as many of them as
    // TrackContext has values, since the loop below indexes both with the same number. The text
    // begins like "counter:a kingdom:b".
    constexpr const char* kNames[] = {"counter", "kingdom", "phylum", "class", "family", "genus", "value", "milestone"};
    std::string text;
    for (size_t i = 0; i < values.size(); ++i) {
        text += Engine::Text::Format(i == 0 ? "{0}:{1}" : " {0}:{1}", kNames[i], values[i]);
    }
    return text;
}

void AdsRunner::SetEnvironment(QAPEnvironment environment) {
    NativeBridge::CallStatic("setEnvironment", {Engine::EnumName(environment)});
}
void AdsRunner::SetDefaultMediator(Mediator mediator) {
    NativeBridge::CallStatic("setDefaultMediator", {Engine::EnumName(mediator)});
}
void AdsRunner::SetMemoryThreshold(bool enabled, int64_t bytes) {
    // The switch and the limit are two separate calls. The limit is sent even when the switch is
    // off.
    NativeBridge::CallStatic("enableMemoryThreshold", {enabled});
    NativeBridge::CallStatic("setMemoryThresholdValue", {bytes});
}
void AdsRunner::SetQadeAppLoadId(int64_t id) { NativeBridge::CallStatic("setQadeAppLoadId", {id}); }

void AdsRunner::StartStandInAdLoad() { NativeBridge::CallStatic("startStandInAdLoad"); }
void AdsRunner::Pause() { NativeBridge::CallStatic("pause"); }
void AdsRunner::Resume() { NativeBridge::CallStatic("resume"); }
bool AdsRunner::Started() { return NativeBridge::As<bool>(NativeBridge::CallStatic("isStarted")); }
bool AdsRunner::Paused() { return NativeBridge::As<bool>(NativeBridge::CallStatic("isPaused")); }
std::string AdsRunner::Version() { return NativeBridge::As<std::string>(NativeBridge::CallStatic("version")); }
std::string AdsRunner::GetAnonymousQid() {
    return NativeBridge::As<std::string>(NativeBridge::CallStatic("getAnonymousQid"));
}
std::string AdsRunner::GetPlayerId() { return NativeBridge::As<std::string>(NativeBridge::CallStatic("getPlayerId")); }

std::optional<AdImpressionDetails> AdsRunner::GetLastBannerImpressionDetails() {
    return ReadNativeRecord<AdImpressionDetails>(NativeBridge::CallStatic("getLastBannerImpressionDetails"));
}
std::optional<AdImpressionDetails> AdsRunner::GetLastFullScreenImpressionDetails() {
    return ReadNativeRecord<AdImpressionDetails>(NativeBridge::CallStatic("getLastFullScreenImpressionDetails"));
}
std::optional<TarvoPrivacyPolicy> AdsRunner::GetPrivacyPolicy() {
    return ReadNativeRecord<TarvoPrivacyPolicy>(NativeBridge::CallStatic("getPrivacyPolicy"));
}

// The name of an SDK, a colon and whatever it has to say.
void AdsRunner::OnSdkMessage(const SdkEvent& event, const std::string& text) {
    const size_t colon = text.find(':');
    if (colon == text.npos) return;
    const std::string name = text.substr(0, colon);
    const SDK sdk = Engine::EnumFromName<SDK>(name).value_or(SDK::unknown);
    // A name counts only if it is spelled exactly like the enumerator, otherwise the event tells
    // of an unknown SDK but keeps the message. "gam:ready" raises gam with "ready", and
    // "other:ready" raises unknown with "ready".
    event.Raise(Engine::EnumName(sdk) == name ? sdk : SDK::unknown, text.substr(colon + 1));
}

void AdsRunner::OnDidTrackImpression(const std::string& text) {
    // The source comes first in the message, but the event takes the JSON first. The cut is at the
    // first colon because the JSON has colons of its own: "gam:{"a":1}" gives {"a":1} and gam.
    const size_t colon = text.find(':');
    if (colon != text.npos) DidTrackImpression.Raise(text.substr(colon + 1), text.substr(0, colon));
}

void AdsRunner::OnDidTrackImpressionData(const std::string& text) {
    // Without a listener the message is not even parsed, so its revenue is not stored either.
    if (!DidTrackImpressionData.HasListeners()) return;
    AdImpressionData data;
    try {
        data = AdImpressionData::Read(text);
    } catch (const Engine::FormatError& error) {
        return Engine::Log::Warning("The ads SDK reports an impression that makes no sense: {0}", error.what());
    }
    // The revenue is stored before the event, so that a listener can already find it in the
    // preferences.
    data.StoreRevenue();
    DidTrackImpressionData.Raise(data);
}

// Fills the eight values from left to right, cutting one field off the front of what is left in
// each round. A message needs at least seven colons, but a field between them may be empty. From
// "1:a:b:c:d:e:5:x:y" the value is "5" and the milestone is "x:y".
void AdsRunner::OnMakeTrackCall(const std::string& text) {
    TrackContext context;
    std::string_view left = text;
    for (std::string& value : context.values) {
        const bool isLast = &value == &context.values.back();  // it may hold more colons
        const size_t colon = isLast ? left.size() : left.find(':');
        // Too few fields: the half-filled context is dropped and no event is raised. The last
        // field cannot end up here, as its end is the end of the text.
        if (colon == left.npos) return;
        value = left.substr(0, colon);
        left.remove_prefix(isLast ? colon : colon + 1);
    }
    MakeTrackCall.Raise(context);
}

}  // namespace Tarvo::Ads
