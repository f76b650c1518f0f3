/*
 * Holds the fixed table that tells ad panels apart and finds an entry by its code. Each entry
 * joins a type of ad with a set of buttons, an ending for the surface name and the messages for
 * its events. The button sets act as a small state machine: after each operation, one string lists
 * the letters of the buttons that are then enabled. Kinds that work alike share a set, so a change
 * to one set reaches each kind that names it.
 */
#include "Debug/AdsTestMenu/PanelKind.h"

#include <algorithm>

namespace Tarvo::Ads::DebugMenu {
namespace {

using enum AdMoment;

// A message stores a function and not a value, so even the fixed choice needs one with this
// signature.
Commons::DebugUIType Toast() { return Commons::DebugUIType::Toast; }
// Just the address is taken here. The function runs when a message asks for its display, so a
// later change of ShowAutomationDialog also affects the messages in the table, which is built once
// at startup.
constexpr auto Automation = Commons::GetAutomationUIType;

using Buttons = PanelKind::Buttons;
// An ad that can be hidden and shown again: create enables show, show enables hide, and hide
// enables show once more without another create. With no "p" among the buttons, afterPrecache is
// left out and stays empty.
constexpr Buttons kBesideTheGame{
    .all = "cshd", .atRest = "c", .afterCreate = "s", .afterShow = "hd", .afterHide = "sd"};
// An ad that covers the screen has no hide button. Show is enabled right after create, with or
// without a precache, and once the ad was shown dispose is what remains, which leads back to "c".
constexpr Buttons kFullScreen{
    .all = "cpsd", .atRest = "c", .afterCreate = "psd", .afterPrecache = "sd", .afterShow = "d"};
// Stricter than kFullScreen: create enables precache alone, and precache leaves just dispose. Show
// appears in none of these later sets; the Loaded message of the kind "RMD" enables it with "sd",
// and its FailedToLoad message offers precache again with "pd". Without those two entries a tester
// could never get from precache to show.
constexpr Buttons kOneOfSeveral{
    .all = "cpsd", .atRest = "c", .afterCreate = "p", .afterPrecache = "d", .afterShow = "d"};
// Precache is enabled from the start, and there is no show button, since the content appears in a
// view of its own. Create is among the buttons, but no state here enables it.
constexpr Buttons kContent{.all = "cpd", .atRest = "p", .afterCreate = "pd", .afterPrecache = "pd"};

// Messages are filled by position, so their fields must keep the order of the struct; the last
// three may be left out. One moment can stand twice in a kind if isBehindIcon differs: for "DAP",
// Displayed gives "DAP Icon displayed at {0}." for the icon and "FullScreen Ad displayed at {0}"
// with the flag set. A caption goes to the first letter of usable, so "sd" with "Show (Loaded)"
// renames the show button and leaves dispose as it is. The views point at string literals, which
// last as long as the program.
const std::vector<PanelKind> kKinds = {
    {.code = "BAN",
     .name = "QADEUIBannerManager",
     .type = AdType::BannerAd,
     .buttons = kBesideTheGame,
     .isMadeAtOnce = true,
     .messages = {{Clicked, "HandleAdClicked", "Ad clicked.", Toast},
                  {Displayed, "HandleOnAdDisplayed", "Ad displayed.", Automation},
                  {FailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display.", Automation},
                  {FailedMemoryThreshold, "HandleAdFailedMemoryThreshold", "Ad failed to display: low memory at '{1}'",
                   Toast}}},
    {.code = "DAP",
     .name = "QADEUIDAPManager",
     .type = AdType::DynamicAdPlacement,
     .buttons = kBesideTheGame,
     .surfaceEnding = "_surfaceName",
     .isMadeAtOnce = true,
     .messages = {{Loaded, "HandleDAPIconLoaded", "DAP Icon loaded at {0}.", Toast},
                  {Displayed, "HandleDAPIconDisplayed", "DAP Icon displayed at {0}.", Toast},
                  {Clicked, "HandleOnDAPIconClicked", "DAP Icon clicked at {0}.", Automation},
                  {FailedToDisplay, "HandleDAPIconFailedToDisplay", "DAP Icon failed to display at {0}.", Automation},
                  {FailedMemoryThreshold, "HandleDAPFailedMemoryThreshold",
                   "DAP failed to display at {0}.: low memory at {1}", Toast},
                  {Displayed, "HandleFullScreenAdDisplayed", "FullScreen Ad displayed at {0}", Toast, true},
                  {Clicked, "HandleFullSreenAdClicked", "FullSreen Ad clicked at {0}", Toast, true},
                  {FailedToDisplay, "HandleFullScreenAdFailedToDisplay", "FullScreen Ad Failed to display at {0}",
                   Toast, true},
                  {FailedToLoad, "HandleFullScreenAdFailedToLoad", "FullScreen Ad failed to load at {0}", Toast, true},
                  {Loaded, "HandleFullScreenAdLoaded", "FullScreen Ad loaded at {0}", Toast, true},
                  {Dismissed, "HandleFullScreenAdDismissed", "FullScreen Ad dismissed at {0}", Toast, true}}},
    {.code = "I12",
     .name = "QADEUIInterstitialManager",
     .type = AdType::InterstitialAd,
     .buttons = kFullScreen,
     .surfaceEnding = "_SHOW_BUTTON",
     .isMadeAtOnce = true,
     .messages = {{Clicked, "HandleAdClicked", "Ad clicked at surface {0}", Toast},
                  {Dismissed, "HandleAdDismissed", "Ad dismissed at surface {0}", Toast},
                  {Displayed, "HandleAdDisplayed", "Ad displayed at surface {0}", Toast},
                  {FailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
                   "Ad failed to display: low memory at '{1}' at surface {0}", Toast},
                  {FailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display at surface {0}", Toast},
                  {FailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.", Automation},
                  {Loaded, "HandleAdLoaded", "Ad Loaded.", Automation},
                  {Skipped, "HandleAdSkipped", "Ad skipped.", Toast}}},
    {.code = "PRE",
     .name = "QADEUIPrestitialManager",
     .type = AdType::PrestitialAd,
     .buttons = kFullScreen,
     .isMadeAtOnce = true,
     .messages = {{Clicked, "HandleAdClicked", "Ad clicked.", Toast},
                  {Dismissed, "HandleAdDismissed", "Ad dismissed.", Toast},
                  {Displayed, "HandleAdDisplayed", "Ad displayed.", Toast},
                  {FailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display.", Toast},
                  {FailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.", Toast},
                  {Loaded, "HandleAdLoaded", "Ad loaded.", Toast},
                  {Skipped, "HandleAdSkipped", "Ad skipped.", Toast}}},
    {.code = "RWD",
     .name = "QADEUIRewardedManager",
     .type = AdType::RewardedAd,
     .buttons = kFullScreen,
     .surfaceEnding = "_SHOW_BUTTON",
     .isMadeAtOnce = true,
     .messages = {{Clicked, "HandleAdClicked", "Ad clicked. At surface: '{0}'", Toast},
                  {Dismissed, "HandleAdDismissed", "Ad dismissed {2} credit. At surface: '{0}'", Toast},
                  {Displayed, "OnAdDisplayed", "Ad displayed. At surface: '{0}'", Toast},
                  {FailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
                   "Ad failed memory threshold: low memory at '{1}' at surface: '{0}'", Toast},
                  {FailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display. at surface: '{0}'", Toast},
                  {FailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.", Automation},
                  {Loaded, "HandleAdLoaded", "Ad loaded.", Automation}}},
    // One of several on the same page.
    {.code = "RMD",
     .name = "QADEUIRewardedMultipleAdSlotManager",
     .type = AdType::RewardedAd,
     .buttons = kOneOfSeveral,
     .surfaceEnding = "_SHOW_BUTTON",
     .isMadeAtOnce = false,
     .messages = {{Clicked, "HandleAdClicked", "Ad clicked. At surface: '{0}'", Toast},
                  {Dismissed, "HandleAdDismissed", "Ad dismissed {2} credit.", Toast},
                  {Displayed, "OnAdDisplayed", "Ad displayed. At surface: '{0}'", Toast, false, "d"},
                  {FailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
                   "Ad failed to display: low memory at '{1}' at surface '{0}' ", Toast},
                  {FailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display. At surface:'{0}'", Toast},
                  {FailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.", Toast, false, "pd", "Precache (Failed)"},
                  {Loaded, "HandleAdLoaded", "Ad loaded.", Toast, false, "sd", "Show (Loaded)"}}},
    // What comes of it is told apart from ads.
    {.code = "CC",
     .name = "QADEUICustomContentManager",
     .type = AdType::CustomContent,
     .buttons = kContent,
     .isMadeAtOnce = true},
};

}  // namespace

// The table is constant, so the pointer stays valid while the program runs and a panel may keep
// it. The table is filled during static initialisation, so static initialisers in other source
// files can't count on it.
const PanelKind* PanelKind::Find(std::string_view code) {
    // The search goes by code and not by type, because "RWD" and "RMD" are both RewardedAd with
    // different buttons. Codes are compared exactly, case included, and the first match wins.
    const auto found = std::ranges::find(kKinds, code, &PanelKind::code);
    // An unknown code gives null, which the caller has to check before it opens a panel.
    return found == kKinds.end() ? nullptr : &*found;
}

}  // namespace Tarvo::Ads::DebugMenu
