#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Ads/Engine/AdTypes.h"
#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/BannerRectangle.h"

namespace ZazaVediv::Framework {

using Tarvo::Ads::AdType;

// A place for advertisements, as the ads SDK knows it.
struct AdSlotDefinition {
    std::string adSlot;
    std::string group;  // empty for none
    float weight = 1;
};

struct AdSlotStore {
    AdSlotDefinition definition;
    AdType adType;
};

// AlwaysFirst is the one behavior that never moves on to another slot.
enum class AdSlotPickBehavior { Randomized, Ordered, AlwaysFirst, Weighted };

// What the game says about its advertisements: the section "AdsContext" of the configuration.
struct AdsContext {
    static constexpr const char* kName = "AdsContext";
    using AdSlots = std::map<AdType, std::vector<AdSlotDefinition>>;

    std::string appId;
    AdSlotPickBehavior pickBehavior = AdSlotPickBehavior::Ordered;
    bool continueLoadingInterstitials = false;
    Tarvo::Ads::BannerPosition bannerPosition{};  // until another one is set
    std::optional<Tarvo::Ads::AdsRunner::Mediator> defaultMediator;
    AdSlots adSlots;
    AdSlots testAdSlots;
    std::vector<std::string> missing;  // the keys that the SDK cannot do without

    // Throws when there is no such section, or no list of slots in it. A slot that is named twice counts once.
    static AdsContext Fetch();
};

}  // namespace ZazaVediv::Framework
