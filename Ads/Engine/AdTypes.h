#pragma once

#include <string>

namespace Tarvo::Ads::Engine {

enum class AdType { BannerAd, InterstitialAd, PrestitialAd, RewardedAd, CustomContent };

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
};

}  // namespace Tarvo::Ads::Engine
