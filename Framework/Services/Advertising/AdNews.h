#pragma once

#include <string>
#include <string_view>

#include "Ads/Engine/AdTypes.h"

namespace ZazaVediv::Framework {

class AdUtility;
using Tarvo::Ads::AdMoment;
using Tarvo::Ads::AdType;

// What the game hears of an advertisement.
struct AdEventArgs : Tarvo::Ads::AdEventArgs {
    std::string errorMessage;  // empty unless it failed
};

// What is said in several places when something happens to an advertisement.
struct AdNews {
    // Whether the advertisement is over: it was closed, or could not be loaded or shown.
    static bool IsEnd(AdMoment moment);
    static std::string ErrorMessage(AdType type, AdMoment moment, const std::string& stage);
    static void LeaveBreadcrumb(AdType type, AdMoment moment, const AdEventArgs& args);
    // What the game does with it: "Show Banner Ad". Of prestitials and custom content crash reports tell nothing.
    static void LeaveBreadcrumb(AdType type, std::string_view doing, std::string_view more = {});
    // Views, clicks and failed views.
    static void Report(AdUtility& reports, AdType type, AdMoment moment);
};

}  // namespace ZazaVediv::Framework
