#include "Ads/Engine/NativeMessages.h"

#include <algorithm>
#include <limits>

#include "Ads/Engine/Credit.h"
#include "Ads/Engine/NativeAd.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Ads::Engine {
namespace {

using enum AdMoment;

// Before the parts, which colons separate, stands the number of the ad.
struct Message {
    std::string_view method;
    AdType type;
    AdMoment moment;
    std::string_view parts;  // s surface, i impression, c credit, t stage
};
constexpr Message kMessages[] = {
    {"OnBannerAdDisplayed", AdType::BannerAd, Displayed, ""},
    {"OnBannerAdClicked", AdType::BannerAd, Clicked, ""},
    {"OnBannerAdFailedToDisplay", AdType::BannerAd, FailedToDisplay, ""},
    {"OnBannerAdFailedMemoryThreshold", AdType::BannerAd, FailedMemoryThreshold, "t"},

    {"OnInterstitialAdLoaded", AdType::InterstitialAd, Loaded, ""},
    {"OnInterstitialAdDisplayed", AdType::InterstitialAd, Displayed, "s"},
    {"OnInterstitialAdClicked", AdType::InterstitialAd, Clicked, "s"},
    {"OnInterstitialAdDismissed", AdType::InterstitialAd, Dismissed, "s"},
    {"OnInterstitialAdSkipped", AdType::InterstitialAd, Skipped, ""},
    {"OnInterstitialAdFailedToDisplay", AdType::InterstitialAd, FailedToDisplay, "s"},
    {"OnInterstitialAdFailedToLoad", AdType::InterstitialAd, FailedToLoad, ""},
    {"OnInterstitialAdFailedMemoryThreshold", AdType::InterstitialAd, FailedMemoryThreshold, "ts"},

    {"OnRewardedAdLoaded", AdType::RewardedAd, Loaded, "i"},
    {"OnRewardedAdDisplayed", AdType::RewardedAd, Displayed, "si"},
    {"OnRewardedAdClicked", AdType::RewardedAd, Clicked, "si"},
    {"OnRewardedAdDismissed", AdType::RewardedAd, Dismissed, "csi"},
    {"OnRewardedAdFailedToDisplay", AdType::RewardedAd, FailedToDisplay, "si"},
    {"OnRewardedAdFailedToLoad", AdType::RewardedAd, FailedToLoad, ""},
    {"OnRewardedAdFailedMemoryThreshold", AdType::RewardedAd, FailedMemoryThreshold, "ts"},
};

struct CreditMessage {
    std::string_view method;
    void (*handle)(const std::string& text);
};
constexpr CreditMessage kCreditMessages[] = {
    {"OnCreditAvailable", Credit::OnCreditAvailable},
    {"OnValidationSuccess", Credit::OnValidationSuccess},
    {"OnValidationFailure", Credit::OnValidationFailure},
};

void Deliver(const Message& message, const std::string& text) {
    const std::vector<std::string> parts = ::Engine::Text::Split(text, ':');
    const auto hash = ::Engine::Text::ToInteger(parts[0]);
    if (!hash || *hash != static_cast<int32_t>(*hash) || parts.size() <= message.parts.size()) return;
    AdEventArgs args;
    for (size_t i = 0; i < message.parts.size(); ++i) {
        const std::string& part = parts[i + 1];
        switch (message.parts[i]) {
            case 's': args.surfaceName = part; break;
            case 'i': args.impressionId = part; break;
            case 'c': args.didReceiveCredit = part == "1"; break;
            default: args.stage = part; break;
        }
    }
    // Whoever hears of its end destroys the ad; it lives until everybody has heard.
    const auto ad = NativeAd::Find(message.type, static_cast<int32_t>(*hash));
    if (ad) ad->onMoment.Raise(message.moment, args);
}

}  // namespace

bool DeliverNativeMessage(const std::string& method, const std::string& text) {
    const auto message = std::ranges::find(kMessages, method, &Message::method);
    if (message != std::end(kMessages)) return Deliver(*message, text), true;
    const auto credit = std::ranges::find(kCreditMessages, method, &CreditMessage::method);
    if (credit == std::end(kCreditMessages)) return false;
    credit->handle(text);
    return true;
}

}  // namespace Tarvo::Ads::Engine
