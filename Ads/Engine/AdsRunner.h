#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "Ads/Engine/Impression.h"
#include "Engine/Core/Event.h"
#include "Engine/Records/Fields.h"

namespace Tarvo::Ads {

// What the SDK holds to be the player's consent.
struct TarvoPrivacyPolicy {
    bool gdprConsent = false, isSubjectToGDPR = false, ccpaConsent = true;
    int64_t timestamp = 0;
    FIELDS(TarvoPrivacyPolicy, gdprConsent, isSubjectToGDPR, ccpaConsent, timestamp)
};

// Something that the SDK wants to have counted.
struct TrackContext {
    // Counter, kingdom, phylum, class, family, genus, value and milestone.
    std::array<std::string, 8> values;
    std::string ToText() const;
};

// The SDK as a whole: its settings, its run, and what it tells that is not about one ad.
class AdsRunner {
  public:
    static constexpr const char* EngineSdkVersion = "11.2.1";
    enum class QAPEnvironment { staging, production };
    enum class Mediator { gam, helium, admob };
    enum class SDK { unknown, helium, gam, admob };

    static void SetEnvironment(QAPEnvironment environment);
    static void SetDefaultMediator(Mediator mediator);
    // Fewer ads are kept once the program takes more memory than that.
    static void SetMemoryThreshold(bool enabled, int64_t bytes);
    static void SetQadeAppLoadId(int64_t id);

    static void StartStandInAdLoad();
    static void Pause();
    static void Resume();
    static bool Started();
    static bool Paused();
    static std::string Version();
    // Under which ids the SDK knows the player, without his login and with it.
    static std::string GetAnonymousQid();
    static std::string GetPlayerId();

    // Nothing when there was none, or nobody knows.
    static std::optional<AdImpressionDetails> GetLastBannerImpressionDetails();
    static std::optional<AdImpressionDetails> GetLastFullScreenImpressionDetails();
    static std::optional<TarvoPrivacyPolicy> GetPrivacyPolicy();

    using SdkEvent = Engine::Event<SDK, const std::string& /*message*/>;
    static SdkEvent SessionStartSuccess, SessionStartFailure, MediatorSdkInitializationFinished;
    static Engine::Event<const std::string&> RequestIDFATrackingAuthorizationCompletion;
    static Engine::Event<const std::string& /*json*/, const std::string& /*source*/> DidTrackImpression;
    static Engine::Event<const AdImpressionData&> DidTrackImpressionData;
    static Engine::Event<const TrackContext&> MakeTrackCall;

    // The messages of the SDK. What lacks a part is dropped.
    static void OnSdkMessage(const SdkEvent& event, const std::string& text);
    static void OnDidTrackImpression(const std::string& text);
    static void OnDidTrackImpressionData(const std::string& text);
    static void OnMakeTrackCall(const std::string& text);
};

}  // namespace Tarvo::Ads
