/*
 * Turns the game's configuration section into an AdsContext value. A missing section or slot list
 * stops it with an exception; optional settings fall back to defaults, and absent SDK keys are
 * gathered in missing for the caller to judge.
 */
#include "Framework/Services/Advertising/AdsContext.h"

#include <set>

#include "Engine/Core/Error.h"
#include "Framework/Core/Context.h"

namespace ZazaVediv::Framework {
namespace {

template <class T>
T Read(const char* key, T otherwise) {
    return Context::GetInstance().Read<T>(AdsContext::kName, key).value_or(otherwise);
}

// One set of names serves the whole list, so the first entry wins even across types: banner a,
// interstitial a, banner b gives banner {a, b} and no interstitial entry. Order within a type is
// kept.
AdsContext::AdSlots ByType(const std::vector<AdSlotStore>& slots) {
    AdsContext::AdSlots byType;
    std::set<std::string> known;
    for (const AdSlotStore& slot : slots) {
        if (known.insert(slot.definition.adSlot).second) byType[slot.adType].push_back(slot.definition);
    }
    return byType;
}

}  // namespace

AdsContext AdsContext::Fetch() {
    const Context& context = Context::GetInstance();
    if (!context.HasContext(kName)) {
        throw Engine::InvalidOperation(
            "AdsContext context has not been declared before the initialization of this Service. Please fix this "
            "first.");
    }
    const auto slots = context.Read<std::vector<AdSlotStore>>(kName, "adSlots");
    if (!slots) throw Engine::InvalidOperation("adSlots is required for AdsContext");

    AdsContext ads;
    ads.adSlots = ByType(*slots);
    ads.testAdSlots = ByType(Read<std::vector<AdSlotStore>>("testAdSlots", {}));
    // An empty value counts as missing, the same as an absent key.
    for (const char* key : {"QADEAppId", "admobappidentifier", "applovinsdkkey"}) {
        if (Read<std::string>(key, "").empty()) ads.missing.emplace_back(key);
    }
    ads.appId = Read<std::string>("QADEAppId", "");
    ads.pickBehavior = Read("adSlotsSelectBehaviors", ads.pickBehavior);
    ads.continueLoadingInterstitials = Read("configContinueLoadingInterstitial", false);
    ads.bannerPosition = Read("configDefaultBannerPosition", ads.bannerPosition);
    ads.defaultMediator = context.Read<Tarvo::Ads::AdsRunner::Mediator>(kName, "configDefaultMediator");
    return ads;
}

}  // namespace ZazaVediv::Framework
