/*
 * Turns the SDK's text messages into events and handler calls. DeliverNativeMessage looks the name
 * up in two constant tables: the first holds messages about one ad, whose text is split into the
 * ad's number and its parts and raised as onMoment of that ad; the second passes the whole text to
 * a handler. A new message needs only a row in the right table, as long as Deliver knows the
 * letters of its parts.
 */
#include "Ads/Engine/NativeMessages.h"

#include <algorithm>

#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/Credit.h"
#include "Ads/Engine/CustomContent.h"
#include "Ads/Engine/Logger.h"
#include "Ads/Engine/NativeAd.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Ads {
namespace {

using enum AdMoment;

// Before the parts, which colons separate, stands the number of the ad.
struct MessageKind {
    std::string_view method;
    AdType type;
    AdMoment moment;
    // One letter for each part, in the order of the text: with "ts" the text "5:low:Shop" gives
    // stage low and surface Shop, with "st" the same values come as "5:Shop:low".
    std::string_view parts;  // s surface, i impression, c credit, t stage
    // The icon of a dynamic placement and the full-screen ad behind it share one type and moments
    // such as Displayed; this flag tells listeners which of them is meant.
    bool isBehindIcon = false;
};
constexpr MessageKind kMessages[] = {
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

    {"OnPrestitialAdLoaded", AdType::PrestitialAd, Loaded, ""},
    {"OnPrestitialAdDisplayed", AdType::PrestitialAd, Displayed, ""},
    {"OnPrestitialAdClicked", AdType::PrestitialAd, Clicked, ""},
    {"OnPrestitialAdDismissed", AdType::PrestitialAd, Dismissed, ""},
    {"OnPrestitialAdSkipped", AdType::PrestitialAd, Skipped, ""},
    {"OnPrestitialAdFailedToDisplay", AdType::PrestitialAd, FailedToDisplay, ""},
    {"OnPrestitialAdFailedToLoad", AdType::PrestitialAd, FailedToLoad, ""},
    {"OnPrestitialAdFailedMemoryThreshold", AdType::PrestitialAd, FailedMemoryThreshold, "t"},

    {"OnRewardedAdLoaded", AdType::RewardedAd, Loaded, "i"},
    {"OnRewardedAdDisplayed", AdType::RewardedAd, Displayed, "si"},
    {"OnRewardedAdClicked", AdType::RewardedAd, Clicked, "si"},
    {"OnRewardedAdDismissed", AdType::RewardedAd, Dismissed, "csi"},
    {"OnRewardedAdFailedToDisplay", AdType::RewardedAd, FailedToDisplay, "si"},
    {"OnRewardedAdFailedToLoad", AdType::RewardedAd, FailedToLoad, ""},
    {"OnRewardedAdFailedMemoryThreshold", AdType::RewardedAd, FailedMemoryThreshold, "ts"},

    // Spelt as the SDK does.
    {"OnDapIconLoaded", AdType::DynamicAdPlacement, Loaded, "s"},
    {"OnDAPIconDisplayed", AdType::DynamicAdPlacement, Displayed, "s"},
    {"OnDAPIconClicked", AdType::DynamicAdPlacement, Clicked, "s"},
    {"OnDAPIconFailedToDisplay", AdType::DynamicAdPlacement, FailedToDisplay, "s"},
    {"OnDAPFailedMemoryThreshold", AdType::DynamicAdPlacement, FailedMemoryThreshold, "st"},
    {"OnFullScreenAdDisplayed", AdType::DynamicAdPlacement, Displayed, "s", true},
    {"OnFullSreenAdClicked", AdType::DynamicAdPlacement, Clicked, "s", true},
    {"OnFullScreenAdFailedToDisplay", AdType::DynamicAdPlacement, FailedToDisplay, "s", true},
    {"OnFullScreenAdFailedToLoad", AdType::DynamicAdPlacement, FailedToLoad, "s", true},
    {"OnFullScreenAdLoaded", AdType::DynamicAdPlacement, Loaded, "s", true},
    {"OnFullScreenAdDismissed", AdType::DynamicAdPlacement, Dismissed, "sc", true},
};

// What is not about an ad that is shown.
using Text = const std::string&;
using News = CustomContentNews;
// Handlers get the whole text, colons included. Being plain function pointers, the rows take only
// static functions and lambdas that capture nothing.
constexpr struct {
    std::string_view method;
    void (*handle)(Text text);
} kOtherMessages[] = {
    {"OnCreditAvailable", Credit::OnCreditAvailable},
    {"OnValidationSuccess", Credit::OnValidationSuccess},
    {"OnValidationFailure", Credit::OnValidationFailure},

    {"OnCustomContentLoaded", [](Text text) { News::OnMessage(News::Moment::Loaded, text); }},
    {"OnCustomContentFailedToLoad", [](Text text) { News::OnMessage(News::Moment::FailedToLoad, text); }},
    {"OnHandledClick", [](Text text) { News::OnMessage(News::Moment::HandledClick, text); }},
    {"OnFailedHandleClick", [](Text text) { News::OnMessage(News::Moment::FailedHandleClick, text); }},

    {"OnSessionStartSuccess", [](Text text) { AdsRunner::OnSdkMessage(AdsRunner::SessionStartSuccess, text); }},
    {"OnSessionStartFailure", [](Text text) { AdsRunner::OnSdkMessage(AdsRunner::SessionStartFailure, text); }},
    {"OnMediatorSdkInitializationFinished",
     [](Text text) { AdsRunner::OnSdkMessage(AdsRunner::MediatorSdkInitializationFinished, text); }},
    {"OnRequestIDFATrackingAuthorizationCompletion",
     [](Text text) { AdsRunner::RequestIDFATrackingAuthorizationCompletion.Raise(text); }},
    {"OnDidTrackImpression", AdsRunner::OnDidTrackImpression},
    {"OnDidTrackImpressionData", AdsRunner::OnDidTrackImpressionData},
    {"OnMakeTrackCall", AdsRunner::OnMakeTrackCall},
};

// Only words the warning in Deliver; banners and dynamic placements have names of their own there,
// the other types go by their enum name.
std::string HandleNameOf(AdType type) {
    if (type == AdType::BannerAd) return "bannerAd";
    return type == AdType::DynamicAdPlacement ? "DAP" : Engine::EnumName(type);
}

// OnRewardedAdDismissed has the parts "csi", so "7:1:Shop:abc" raises Dismissed on the rewarded ad
// 7 with the credit received, surface Shop and impression abc.
void Deliver(const MessageKind& message, const std::string& text) {
    const std::vector<std::string> parts = Engine::Text::Split(text, ':');
    // The ad's number comes on top of the listed parts, so "csi" needs at least four; "7:1:Shop"
    // is dropped without a log. Further parts are ignored. The check also keeps the index i + 1
    // below within range.
    if (parts.size() <= message.parts.size()) return;
    AdEventArgs args{.isBehindIcon = message.isBehindIcon};
    for (size_t i = 0; i < message.parts.size(); ++i) {
        const std::string& part = parts[i + 1];
        switch (message.parts[i]) {
            case 's': args.surfaceName = part; break;
            case 'i': args.impressionId = part; break;
            case 'c': args.didReceiveCredit = part == "1"; break;
            // Takes 't', and any letter without a case of its own: a new letter in the table needs
            // a case here, or its part ends up as the stage.
            default: args.stage = part; break;
        }
    }
    // Whoever hears of its end destroys the ad; it lives until everybody has heard.
    const auto ad = NativeAd::Find(message.type, parts[0]);
    // The search above goes by type as well as number, so a row has to name the type under which
    // the ad was made. A message for an ad disposed meanwhile ends in the warning.
    if (ad) ad->onMoment.Raise(message.moment, args);
    else Logger::LogWarning("RaiseEventForNativeMessage() " + HandleNameOf(message.type) + " handle not found.");
}

}  // namespace

// QADEManager sets this as the bridge's receiver, so it runs in a later frame than the SDK's
// sending, or at the end of the program. A name in neither table falls through without a log.
void DeliverNativeMessage(const std::string& method, const std::string& text) {
    const auto message = std::ranges::find(kMessages, method, &MessageKind::method);
    if (message != std::end(kMessages)) return Deliver(*message, text);
    for (const auto& other : kOtherMessages) {
        if (other.method == method) return other.handle(text);
    }
}

}  // namespace Tarvo::Ads
