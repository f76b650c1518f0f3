/*
 * Hands the framework's services their settings by filling named contexts through ContextBuilder.
 * The keys come from the game's settings, the ad slots, event names and crash reporter options
 * from the small helpers at the top, and the store items from StoreFactory. A second initializer
 * fills the attribution context alone and needs none of the keys.
 */
#include "Game/Services/ContextInitializer.h"

#include "Engine/Platform/Settings.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Advertising/AdsContext.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Attribution/AttributionManager.h"
#include "Framework/Services/CrashReporter/CrashReporterOptions.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
#include "Game/Services/StoreItem.h"

namespace ZazaVediv::Plonko {
namespace {

using Framework::ContextBuilder;
using Texts = Engine::OrderedMap<std::string>;

// The events that the attribution partner hears of, under the same names.
Texts AttributionEvents() {
    Texts events;
    // An event missing from this list gets no entry in the AppsFlyer map that Initialize passes
    // on.
    for (const char* name : {"ui", "start", "endgame", "tutorial_funnel", "econ_earn", "econ_spend", "store_funnel",
                             "chest", "type", "chest_gift", "offers", "hat_selection", "rewarded_funnel"}) {
        events.emplace_back(name, name);
    }
    return events;
}

std::vector<Framework::AdSlotStore> AdSlots() {
    using Framework::AdType;
    // One slot for each kind of ad that AdService uses. The inner braces hold the slot's name, and
    // the type follows.
    return {{{"MOB_PLONKO_RWD"}, AdType::RewardedAd},
            {{"MOB_PLONKO_BAN"}, AdType::BannerAd},
            {{"MOB_PLONKO_I12"}, AdType::InterstitialAd}};
}

// These options fit the Bugsnag adapter alone. Initialize names the adapter separately, so whoever
// changes one has to change the other.
std::shared_ptr<Framework::ICrashReporterAdapterOptions> CrashReporterOptions(const ServiceKeys& keys) {
    return std::make_shared<Framework::CrashReporterBugsnagAdapterOptions>(keys.bugsnagApiKey);
}

}  // namespace

// The record is written as JSON and read back as pairs of name and text, so a key added to FIELDS
// is checked without a change here. That requires every field to be a text. The first empty one
// throws, and the message names it.
void ServiceKeys::Check() const {
    for (const auto& [name, key] : Engine::FromJson<Texts>(Engine::ToJson(*this))) {
        if (key.empty()) throw Engine::FormatError(name + ": it is empty");
    }
}

// Does not call Check; a caller that needs every key filled has to do so itself.
ServiceKeys ServiceKeys::Get() { return Engine::Settings::Get<ServiceKeys>("services"); }

void ContextInitializer::Initialize() {
    const ServiceKeys keys = ServiceKeys::Get();
    // Each PutData belongs to the context begun last, so an entry that is moved past an EndContext
    // reaches another service. The compliance switches are worded as "disable", so false leaves
    // GDPR, CCPA and the Apple prompt on. tarvoAppId is put in two contexts under different names,
    // both from the same key. The store items are loaded during this call, so an error in them
    // would show here and not when the store is opened.
    ContextBuilder::Create()
        .BeginContext("HBRLCoreComplianceService")
        .PutData("disable-compliance-gdpr", false)
        .PutData("disable-compliance-ccpa", false)
        .PutData("disable-compliance-appleatt", false)
        .EndContext()
        .BeginContext("ctx/abservice")
        .PutData("4.4.0", "4.3.0")
        .PutData("testimplementationpolicy", Framework::TestImplPolicy::Weak)
        .EndContext()
        .BeginContext("AnalyticsService")
        .PutData("AttributionImplementationId", "AppsFlyer")
        .PutData("ApplicationId", keys.applicationId)
        .PutData("AdjustAppToken", keys.adjustAppToken)
        .PutData("AdjustAttributionEventToken", "...")
        .PutData("AdjustRevenueEventToken", "...")
        .PutData("AdjustCustomEventTokenMap", Texts())
        .PutData("AppsFlyerDevKey", keys.appsFlyerDevKey)
        .PutData("AppsFlyerAppId", nullptr)
        .PutData("AppsFlyerCustomEventTokenMap", AttributionEvents())
        .PutData("BufferType", Engine::Settings::Get<Framework::SDK::BufferType>("analyticsBuffer"))
        .EndContext()
        .BeginContext("GDPRClientService")
        .PutData("HashSecretCode", Framework::Servers::Get().compliance.secret)
        .PutData("RollbackTimeScaleValue", 1.0f)
        .EndContext()
        .BeginContext("game_context")
        .PutData("store_data", StoreFactory::LoadAll())
        .EndContext()
        .BeginContext("ctx/crashreporterservice")
        .PutData("Adapter", Framework::AdapterNames::Bugsnag)
        .PutData("AdapterOptions", CrashReporterOptions(keys))
        .EndContext()
        .BeginContext("ctx/qx7")
        .PutData("TarvoAppId", keys.tarvoAppId)
        .EndContext()
        .BeginContext("AdsContext")
        .PutData("QADEAppId", keys.tarvoAppId)
        .PutData("admobappidentifier", keys.admobAppId)
        .PutData("applovinsdkkey", keys.appLovinSdkKey)
        .PutData("adSlots", AdSlots());
}

// Both values are fixed when this runs: the time limit is in seconds, 24 * 3600 = 86400, and the
// event map is whatever AttributionManager returns at that moment.
void HBRLAttributionContextInitializer::Initialize() {
    ContextBuilder::Create()
        .BeginContext("ctx/core-attribution")
        .PutData("skan-attr-window-time-limit", 86400)  // a day
        .PutData("skan-custom-event-map", Framework::AttributionManager::GetAttributionEventMap());
}

}  // namespace ZazaVediv::Plonko
