#include "Framework/Services/Advertising/AdsContext.h"

#include <set>

#include "Engine/Core/Error.h"
#include "Framework/Core/Context.h"

namespace ZazaVediv::Framework {

AdsContext AdsContext::Fetch() {
    const Context& context = Context::GetInstance();
    if (!context.HasContext(kName)) {
        throw Engine::InvalidOperation(
            "AdsContext context has not been declared before the initialization of this Service. Please fix this "
            "first.");
    }
    AdsContext ads;
    for (const char* key : {"QADEAppId", "admobappidentifier", "applovinsdkkey"}) {
        if (context.Read<std::string>(kName, key).value_or("").empty()) ads.missing.emplace_back(key);
    }
    ads.appId = context.Read<std::string>(kName, "QADEAppId").value_or("");
    ads.pickBehavior = context.Read<AdSlotPickBehavior>(kName, "adSlotsSelectBehaviors").value_or(ads.pickBehavior);
    ads.continueLoadingInterstitials = context.Read<bool>(kName, "configContinueLoadingInterstitial").value_or(false);

    const auto slots = context.Read<std::vector<AdSlotStore>>(kName, "adSlots");
    if (!slots) throw Engine::InvalidOperation("adSlots is required for AdsContext");
    std::set<std::string> known;
    for (const AdSlotStore& slot : *slots) {
        if (known.insert(slot.definition.adSlot).second) ads.adSlots[slot.adType].push_back(slot.definition);
    }
    return ads;
}

}  // namespace ZazaVediv::Framework
