/*
 * Turns the moments in the life of an advertisement into breadcrumbs, error messages and tracking
 * calls. The functions are static and share only two constant tables, so they can be called in any
 * order. One table decides which pairs of type and moment leave a breadcrumb, the other under
 * which name a type is reported. What has no entry there passes in silence.
 */
#include "Framework/Services/Advertising/AdNews.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Text.h"
#include "Framework/Services/Advertising/AdUtility.h"
#include "Framework/Services/Advertising/BreadcrumbRecorder.h"

namespace ZazaVediv::Framework {

using Engine::Text::Format;
using enum AdMoment;

namespace {

// The surface, the impression, whether the view earned something, and the stage at which it failed.
constexpr struct {
    AdType type;
    AdMoment moment;
    // The placeholders count the arguments that LeaveBreadcrumb hands to Format, not their place
    // in the text. A row may therefore leave some out or change their order, as the dismissed
    // rewarded ad does with {2} before {1}.
    const char* text;
} kBreadcrumbs[] = {
    {AdType::BannerAd, Displayed, "Banner Ad Displayed"},
    {AdType::BannerAd, FailedToDisplay, "Banner Ad Failed to Display"},
    {AdType::BannerAd, Clicked, "Banner Ad Clicked"},
    {AdType::BannerAd, FailedMemoryThreshold, "Banner Ad Memory Threshold, Stage={3}"},

    {AdType::InterstitialAd, Loaded, "Interstitial Ad Loaded"},
    {AdType::InterstitialAd, Dismissed, "Interstitial Ad Dismissed, SurfaceName={0}"},
    {AdType::InterstitialAd, Displayed, "Interstitial Ad Displayed, SurfaceName={0}"},
    {AdType::InterstitialAd, FailedToDisplay, "Interstitial Ad Failed to Display, SurfaceName={0}"},
    {AdType::InterstitialAd, FailedToLoad, "Interstitial Ad Failed to Load"},
    {AdType::InterstitialAd, Skipped, "Interstitial Ad Skipped"},
    {AdType::InterstitialAd, Clicked, "Interstitial Ad Clicked, SurfaceName={0}"},
    {AdType::InterstitialAd, FailedMemoryThreshold,
     "Interstitial Ad Failed Memory Threshold, SurfaceName={0}, Stage={3}"},

    {AdType::RewardedAd, Loaded, "Rewarded Ad Loaded, SurfaceName={0}, ImpressionId={1}"},
    {AdType::RewardedAd, Dismissed,
     "Rewarded Ad Dismissed with Result, SurfaceName={0}, DidReceiveCredit={2}, ImpressionId={1}"},
    {AdType::RewardedAd, Displayed, "Rewarded Ad Displayed, SurfaceName={0}, ImpressionId={1}"},
    {AdType::RewardedAd, FailedToDisplay, "Rewarded Ad Failed to Display, SurfaceName={0}"},
    {AdType::RewardedAd, FailedToLoad, "Rewarded Ad Failed to Load"},
    {AdType::RewardedAd, Clicked, "Rewarded Ad Clicked, SurfaceName={0}, ImpressionId={1}"},
    {AdType::RewardedAd, FailedMemoryThreshold, "Rewarded Ad Failed Memory Threshold, SurfaceName={0}, Stage={3}"},
};

// By type, as the reports' readers know them. Of custom content and placements nothing is reported.
constexpr const char* kUnits[] = {"BANNER", "INTERSTITIAL", "PRESTITIAL", "REWARDED_VID", nullptr, nullptr};

}  // namespace

// A failed load counts as an end although nothing was on screen. Whoever waits for the end of a
// view has to leave it out, as AdTypeApi::ShowIfAvailable does.
bool AdNews::IsEnd(AdMoment moment) {
    return moment == Dismissed || moment == FailedToDisplay || moment == FailedToLoad ||
           moment == FailedMemoryThreshold;
}

// Only the three failures have a text; other moments give an empty string. For example, RewardedAd
// with FailedToDisplay and the stage "X" gives "RewardedAd failed to display due to an unknown
// reason at stage 'X'. Please check the logs.", while a banner at the same moment is told without
// the stage.
std::string AdNews::ErrorMessage(AdType type, AdMoment moment, const std::string& stage) {
    const char* what = moment == FailedToDisplay         ? "display due to an unknown reason"
                       : moment == FailedToLoad          ? "load due to an unknown reason"
                       : moment == FailedMemoryThreshold ? "display due to low memory"
                                                         : nullptr;
    if (!what) return {};
    // These are told with their stage, be it unknown.
    const bool isStaged = moment == FailedMemoryThreshold || (type == AdType::RewardedAd && moment == FailedToDisplay);
    const std::string where = isStaged ? Format(" at stage '{0}'", stage) : "";
    return Format("{0} failed to {1}{2}. Please check the logs.", Engine::EnumName(type), what, where);
}

// The loop does not stop at a match, so a second row for the same type and moment would leave a
// second breadcrumb. A pair without a row, such as a loaded banner, leaves none.
void AdNews::LeaveBreadcrumb(AdType type, AdMoment moment, const AdEventArgs& args) {
    for (const auto& row : kBreadcrumbs) {
        if (row.type != type || row.moment != moment) continue;
        BreadcrumbRecorder::Log(
            Format(row.text, args.surfaceName, args.impressionId, args.didReceiveCredit, args.stage));
    }
}

void AdNews::LeaveBreadcrumb(AdType type, std::string_view doing, std::string_view more) {
    if (type == AdType::PrestitialAd || type == AdType::CustomContent) return;
    const std::string name = Engine::EnumName(type);  // "BannerAd"
    // Cuts the last two letters off, which relies on the name ending in "Ad", and puts the word
    // back after a space. The extra text follows directly, so it has to bring its own separator:
    // "Show", BannerAd and ", Available: True" give "Show Banner Ad, Available: True".
    BreadcrumbRecorder::Log(Format("{0} {1} Ad{2}", doing, name.substr(0, name.size() - 2), more));
}

void AdNews::Report(AdUtility& reports, AdType type, AdMoment moment) {
    const char* unit = Engine::RowOf(kUnits, type);
    // A null name means that the type is not reported at all, so the calls below never get a null
    // unit.
    if (!unit) return;
    if (moment == Displayed) reports.TrackAdImpression(unit);
    if (moment == Clicked) reports.TrackAdClick(unit);
    // Failed views of banners are left out here, though they do leave a breadcrumb. Failed loads
    // and low memory are not tracked for any type.
    if (moment == FailedToDisplay && type != AdType::BannerAd) reports.TrackAdFailedToDisplay(unit);
}

}  // namespace ZazaVediv::Framework
