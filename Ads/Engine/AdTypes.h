#pragma once

#include <string>

namespace Tarvo::Ads {

// The last one is an icon beside the game, with a full-screen ad behind it. Only tests use it.
enum class AdType { BannerAd, InterstitialAd, PrestitialAd, RewardedAd, CustomContent, DynamicAdPlacement };

// What can happen to an advertisement.
enum class AdMoment {
    Loaded,
    Displayed,
    Clicked,
    Dismissed,
    Skipped,
    FailedToDisplay,
    FailedToLoad,
    FailedMemoryThreshold
};

// What the SDK tells with it. What it does not tell is empty.
struct AdEventArgs {
    std::string stage;
    std::string surfaceName;
    bool didReceiveCredit = false;
    std::string impressionId;
    bool isBehindIcon = false;  // about the full-screen ad of a dynamic placement, not about its icon
};

}  // namespace Tarvo::Ads
