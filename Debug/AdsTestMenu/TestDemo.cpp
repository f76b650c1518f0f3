/*
 * Opens the scene for testing ads over the running game and starts the ads SDK in it, unless the
 * stored setting turns that off. StartSdk applies the settings and subscribes to the events before
 * it calls Start, so the SDK begins with the chosen values and what it reports while starting is
 * logged too. Close has the game prepare its rewarded video again and then destroys the scene's
 * object.
 */
#include "Debug/AdsTestMenu/TestDemo.h"

#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/BannerRectangle.h"
#include "Ads/Engine/QADEManager.h"
#include "Debug/AdsTestMenu/QADEUISettingsManager.h"
#include "Debug/DebugScripts.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Framework/Services/Advertising/AdsContext.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"

namespace Tarvo::Ads::DebugMenu {

using Engine::Log;

static constexpr int CLIENT_ID_PHONE = 3, CLIENT_ID_TABLET = 13;

void TestDemo::Open() {
    // While a demo is open, another call does nothing, so there are never two.
    if (Engine::Scene::FindComponent<TestDemo>()) return;
    ZazaVediv::Plonko::Debug::RegisterDebugScripts();
    Engine::Scene::Survive(Engine::SceneTemplate::Load("Debug/Ads/Scene").Instantiate());
}

// Whoever tried the game's own slot took the ad that the game had ready.
void TestDemo::Close() {
    ZazaVediv::Plonko::GameServices::GetAdManager().PrepareRewardedVideo();
    Object().Destroy();
}

void TestDemo::OnStart() {
    if (!QADEUISettingsManager::isQadeSDKEnabled()) {
        return Log::Plain("Demo started.  Skipping Qade SDK initialization.");
    }
    // An exception, such as the FormatError for a stored name that is unknown, ends only the start
    // of the SDK. It is logged and the scene stays open.
    try {
        StartSdk();
    } catch (const std::exception& error) {
        Log::Error("{0}", error.what());
    }
}

void TestDemo::StartSdk() {
    QADEManager& manager = Engine::Need(QADEManager::Instance(), "the ads engine");
    // Resume follows at once, so the engine is not left paused when Start is called.
    manager.Pause();
    Log::Plain("Testing: QADEManager.Instance.Pause.");
    manager.Resume();
    Log::Plain("Testing: QADEManager.Instance.Resume.");
    QADEUISettingsManager::SetSettingsFromPrefs();

    // Holds the manager by reference in order to ask IsInitialized when the event comes, not when
    // the handler is made.
    const auto onReady = [&manager](AdsRunner::SDK sdk, const std::string& message) {
        Log::Plain("{0} Initialized. Message: {1} and IsInitialized: {2}", Engine::EnumName(sdk), message,
                   manager.IsInitialized());
    };
    manager.OnSDKInitialized.Subscribe(this, onReady).Keep();
    const auto onImpression = [](const AdImpressionData& data) {
        Log::Plain("Impression Details: {0} and Revenue Details: {1} {2}", data.details.impressionId,
                   data.revenue.revenue, data.revenue.currencyType);
    };
    AdsRunner::DidTrackImpressionData.Subscribe(this, onImpression).Keep();
    const auto onTrack = [](const TrackContext& context) { Log::Plain("TrackContext: {0}", context.ToText()); };
    AdsRunner::MakeTrackCall.Subscribe(this, onTrack).Keep();

    manager.Start({.clientId = BannerRectangle::IsTablet() ? CLIENT_ID_TABLET : CLIENT_ID_PHONE,
                   .appId = ZazaVediv::Framework::AdsContext::Fetch().appId,
                   .appVersion = AdsRunner::EngineSdkVersion,
                   .productName = "QADE_DEMO",
                   .playerId = {}});
}

}  // namespace Tarvo::Ads::DebugMenu
