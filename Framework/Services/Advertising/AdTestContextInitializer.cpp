/*
 * Adds a built-in list of test slots to the advertising context. Slots builds the list from a
 * compact table, and Initialize merges it with what the context already holds. Names decide
 * whether a slot is already there, and existing entries are kept as they are.
 */
#include "Framework/Services/Advertising/AdTestContextInitializer.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"

namespace ZazaVediv::Framework {

std::vector<AdSlotStore> AdTestContextInitializer::Slots() {
    // The names of a row begin alike: "MOB_KPT_BAN_GAM_ADX".
    constexpr struct {
        AdType type;
        // The endings are parted by single spaces, so none can contain one. The group is stored
        // beside the name and does not shape it: the row with "PRE_" and the ending "IMAGE" gives
        // "MOB_KPT_PRE_IMAGE" in the group "Tarvo".
        const char *group, *beginning, *endings;
    } kRows[] = {
        {AdType::BannerAd, "GAM", "BAN_GAM_", "MediationTest ADX FACEBOOK ENGINEADS INMOBI VUNGLE FYBER CHARTBOOST A9"},
        {AdType::BannerAd, "Helium", "BAN_Helium_", "MediationTest ADMOB FACEBOOK EngineAds Inmobi FYBER CB APS"},
        {AdType::InterstitialAd, "GAM", "I12_GAM_",
         "MediationTest ADX FACEBOOK ENGINEADS INMOBI VUNGLE FYBER Applovin_AB IRONSOURCE CHARTBOOST A9"},
        {AdType::InterstitialAd, "Helium", "I12_Helium_",
         "MediationTest ADMOB FACEBOOK EngineAds Inmobi VUNGLE FYBER Applovin IRONSOURCE CB APS"},
        {AdType::RewardedAd, "GAM", "RWD_GAM_",
         "MediationTest ADX FACEBOOK ENGINEADS VUNGLE FYBER Applovin_AB IRONSOURCE CHARTBOOST"},
        {AdType::RewardedAd, "Helium", "RWD_Helium_",
         "MediationTest ADMOB FACEBOOK EngineAds Inmobi VUNGLE FYBER Applovin IRONSOURCE CB APS"},
        {AdType::PrestitialAd, "Tarvo", "PRE_", "IMAGE DIRECT_IMAGE RICH_URL SOCIAL"},
        {AdType::CustomContent, "Tarvo", "CC_", "DEMO MAX_LINEITEM_TEST OMX_VAR_TEST"},
    };
    std::vector<AdSlotStore> slots;
    for (const auto& row : kRows) {
        for (const std::string& ending : Engine::Text::Split(row.endings, ' ')) {
            // The inner braces fill the definition with name and group, and the type follows. No
            // weight is given here.
            slots.push_back({{std::string("MOB_KPT_") + row.beginning + ending, row.group}, row.type});
        }
    }
    return slots;
}

void AdTestContextInitializer::Initialize() {
    constexpr const char* kKey = "testAdSlots";
    using List = std::vector<AdSlotStore>;
    // A missing list counts as an empty one. The existing entries have to be read first, because
    // the complete list is written back below and not just the additions.
    List all = Context::GetInstance().Read<List>(AdsContext::kName, kKey).value_or(List());
    const auto nameOf = [](const AdSlotStore& slot) { return slot.definition.adSlot; };
    for (const AdSlotStore& slot : Slots()) {
        // Only the names are compared, so an existing slot with the same name but another group or
        // type wins over the built-in one. As the search covers what was just added, a name that
        // came up twice in the table would also be added once.
        if (std::ranges::find(all, nameOf(slot), nameOf) == all.end()) all.push_back(slot);
    }
    ContextBuilder::Create().BeginContext(AdsContext::kName).PutData(kKey, all, true);
}

}  // namespace ZazaVediv::Framework
