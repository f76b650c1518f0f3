/*
 * Reads an impression from the SDK's JSON and writes its revenue to the preferences. Read checks
 * what StoreRevenue relies on: the slot type chooses the key and the impression's id names the
 * entry.
 */
#include "Ads/Engine/Impression.h"

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Records/Json.h"
#include "Packages/Json/Json.h"

namespace Tarvo::Ads {

using Core::JsonUtil::Json;

AdImpressionData AdImpressionData::Read(const std::string& message) {
    const Json::Value json = Json::Deserialize(message);
    // Both parts are strings that hold JSON themselves, so they are parsed a second time below. An
    // object in place of the string counts as missing.
    const auto part = [&](const char* name) {
        const auto found = json.find(name);
        if (found == json.end() || !found->is_string()) throw Engine::FormatError(std::string(name) + " is missing");
        return found->get<std::string>();
    };
    AdImpressionData data{Engine::FromJson<AdImpressionDetails>(part("impressionDetails")),
                          Engine::FromJson<AdRevenueDetails>(part("revenueDetails"))};
    if (data.details.slotType.empty() || data.details.impressionId.empty()) {
        throw Engine::FormatError("the impression has no slot type or no id");
    }
    return data;
}

void AdImpressionData::StoreRevenue() const {
    // "banner" in any case, or "1", is a banner, and any other slot type counts as full-screen.
    const bool isBanner = Engine::Text::EqualNoCase(details.slotType, "banner") || details.slotType == "1";
    const Json::Value value = {{"revenue", revenue.revenue}, {"currencyType", revenue.currencyType}};
    auto& store = Engine::PreferenceStore::Instance();
    // Replaces what the key held, so one impression of each kind is kept. The revenue goes in as
    // text within the JSON, like {"id7":"{\"revenue\":0.5,...}"}, and a reader has to parse twice.
    store.SetString(isBanner ? kBannerRevenueKey : kFullScreenRevenueKey,
                    Json::Serialize({{details.impressionId, Json::Serialize(value)}}));
    store.Save();
}

}  // namespace Tarvo::Ads
