/*
 * Translates the state of the game into named values for the screens, and raises events where the
 * battle only has to give a signal. The methods keep almost no state of their own: they take an
 * argument or ask the player, the ads or the stored data, and pass the result to WriteUi under a
 * prefix such as "treasury." or "chest.". The treasury methods share one table of states, so that
 * a change of state also resets the parts of the others. The counters go with a cancel flag that
 * has to be cleared when new numbers arrive.
 */
#include "Game/Values/UiUtils.h"

#include "Engine/Core/Text.h"
#include "Engine/Localisation/Localisation.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/Util.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/Tickets.h"
#include "Game/Player/TournamentUtils.h"

namespace ZazaVediv::Plonko::UiUtils {
namespace {

// Which parts of the treasury panel belong to one of its states; all others belong to the rest.
struct TreasuryState {
    // The constants below name only what differs from false. Their initialisers have to follow the
    // order of these fields.
    bool connectionError = false, time = false, readyToOpen = false, noChest = false, chestParticles = false;
    // Has no default, so a state that leaves it out would hold a null pointer.
    const char* chestAnimation;
};

constexpr TreasuryState kTimeRuns{.time = true, .chestAnimation = "chest_1"};
constexpr TreasuryState kReadyToOpen{.readyToOpen = true, .chestParticles = true, .chestAnimation = "chest_2"};
constexpr TreasuryState kNoChest{.noChest = true, .chestAnimation = "chest_3"};
constexpr TreasuryState kNoConnection{.connectionError = true, .chestAnimation = "chest_3"};

// With `shown` the parts of this state are on and the others off; without it, the other way round.
void WriteTreasury(const TreasuryState& state, bool shown) {
    WriteUi({{"connectionError", state.connectionError == shown},
             {"time", state.time == shown},
             {"readyToOpen", state.readyToOpen == shown},
             {"noChest", state.noChest == shown},
             {"noChestText", state.noChest == shown},
             {"chestAnim", state.chestAnimation},
             {"chestParticles", state.chestParticles == shown},
             {"loading", false},
             {"loadfail", false}},
            "treasury.");
}

// Named by country codes; "_" is nobody's.
const std::vector<Engine::Sprite>& Flags() {
    // Loaded at the first call and kept until the program ends; later calls return the same list.
    static const std::vector<Engine::Sprite> flags = Engine::Sprite::LoadAll("UI-Flags");
    return flags;
}

// The three counters are switched together, so none goes on running after the others were
// cancelled.
void CancelChestCounters(bool cancelled) {
    WriteUi({{"goldEarned.cancel", cancelled}, {"diamondEarned.cancel", cancelled}, {"starEarned.cancel", cancelled}},
            "chest.");
}

}  // namespace

// Leaves the rewarded video switched off until a later call reports that one is available.
void UpdateContext() {
    UpdateMap();
    UpdateChestCountContext();
    UpdateRewardedStatus(false);
}

// Rewarded videos and power-ups

void UpdateRewardedStatus(bool available) {
    // Puts the amount 50 into the translated text, which therefore needs a place for it.
    const std::string more = Engine::Text::Format(Engine::Localisation::Get("key_RewardedGold"), 50);
    WriteUi({{"status", available}, {"interactable", available}, {"active", available}, {"percentage", more}},
            "rewarded.");
}

void UpdateSkipRV(bool owned) { WriteUi({{"skiprv", owned}}); }

void UpdatePowerUpHighlightStatus(bool highlighted) { WriteUi({{"powerup.highlight.status", highlighted}}); }

// The battle screen

void EnablePowerUpButtons() {
    UpdateRewardedStatus(GameServices::GetAdManager().CanShowRewardedVideo());
    OnEnablePowerUpButtons.Raise();
}

void DisablePowerUpButtons() {
    // Asks the ads here too: the rewarded flags follow whether a video can be shown, not whether
    // the power-up buttons are enabled.
    UpdateRewardedStatus(GameServices::GetAdManager().CanShowRewardedVideo());
    OnDisablePowerUpButtons.Raise();
}

void OpenAttackContainerStatus() { OnOpenAttackContainerStatus.Raise(); }
void CloseAttackContainerStatus() { OnCloseAttackContainerStatus.Raise(); }
void OpenFastForwardButton() { OnOpenFastForwardButton.Raise(); }
void CloseFastForwardButton() { OnCloseFastForwardButton.Raise(); }
void CloseMageAnimation() { OnCloseMageAnimation.Raise(); }

void UpdateEndAttackStatus(bool possible) { WriteUi({{"endAttack.status", possible}}); }
void UpdateChestStatus(bool active) { WriteUi({{"stage.chestActive", active}}); }

// The treasury

void UpdateTimeContainerContext(bool shown) { WriteTreasury(kTimeRuns, shown); }
void UpdateReadyToOpenContainerContext(bool shown) { WriteTreasury(kReadyToOpen, shown); }
void UpdateNoChestContainerContext(bool shown) { WriteTreasury(kNoChest, shown); }
void UpdateConnectionErrorContext(bool shown) { WriteTreasury(kNoConnection, shown); }

// The panel while there is no state to show: the noChest part without its text, and either loading
// or, with noWifi, loadfail. The chest animation is not written and stays as it was.
void DisableChestContainer(bool noWifi) {
    WriteUi({{"connectionError", false},
             {"time", false},
             {"readyToOpen", false},
             {"noChest", true},
             {"noChestText", false},
             {"chestParticles", false},
             {"loading", !noWifi},
             {"loadfail", noWifi}},
            "treasury.");
}

void UpdateRemainingTimeContext(int seconds) {
    // Minutes are what is left after full hours: 3725 seconds are 62 minutes, so 1 hour and 2
    // minutes.
    const int hours = seconds / 3600, minutes = seconds / 60 % 60;
    // From one hour on the text is hours and minutes, below that minutes and seconds: 3725 gives
    // "01:02", 125 gives "02:05".
    const auto text = hours > 0 ? Engine::Text::Format("{0:00}:{1:00}", hours, minutes)
                                : Engine::Text::Format("{0:00}:{1:00}", minutes, seconds % 60);
    WriteUi({{"treasury.remainingTime", text}});
}

void UpdateChestCountContext() { WriteUi({{"treasury.chestCount", PlayerUtils::GetChestCount()}}); }

void UpdateChestUnlockCostContext(int diamonds) {
    // A ticket is enough on its own, and the diamonds are then not checked. The cost shown stays
    // the same.
    const bool isAffordable = Tickets::Has("chest_unlock") || PlayerUtils::HasEnoughCurrency(diamonds, Currency::Hard);
    WriteUi({{"unlockCost", diamonds}, {"buyButton.image", PlayerUtils::PriceButton(isAffordable)}}, "chest.");
}

// The counters

void UpdateChestOpenPopupContext(int gold, int diamonds, int stars) {
    WriteUi({{"goldEarned", gold}, {"diamondEarned", diamonds}, {"starEarned", stars}}, "chest.");
    CancelChestCounters(false);
}

// For chests with gold only. The diamond and star values keep what was written last.
void UpdateChestOpenPopupContext(int gold) {
    WriteUi({{"chest.goldEarned", gold}, {"chest.goldEarned.cancel", false}});
}

void CancelChestOpenPopupAnimation() { CancelChestCounters(true); }
// Clears the same flag that CancelBadgePopupAnimation sets, so a new count can run again.
void BadgeScreenDiamondCount(int diamonds) {
    WriteUi({{"cancel", false}, {"count", diamonds}}, "badge.diamondEarned.");
}
void CancelBadgePopupAnimation() { WriteUi({{"badge.diamondEarned.cancel", true}}); }

// Tournament and live events

void UpdateStarCount() {
    WriteUi({{"tournament.starCount", PlayerUtils::GetStars()}, {"tournament.starBar", CalculateStarRatio()}});
}

// Finds the first limit above the player's stars and measures from the limit before it. If the
// limits were 10 and 30, 20 stars would give (20 - 10) / (30 - 10) = 0.5, and exactly 10 stars
// would give 0. The limits have to be in ascending order.
float CalculateStarRatio() {
    const int stars = PlayerUtils::GetStars();
    int reached = 0;
    for (const int limit : TournamentUtils::TOURNAMENT_BADGE_STAR_LIMITS) {
        // The casts come before the division, as whole numbers would give 0 for everything below
        // the limit.
        if (stars < limit) return static_cast<float>(stars - reached) / static_cast<float>(limit - reached);
        reached = limit;
    }
    // All limits are reached, so the bar stays full.
    return 1;
}

void ToggleLiveEventBackground(bool active) { WriteUi({{"liveevent.background.active", active}}); }
void UpdateLiveEventCountingDown(bool countingDown) { WriteUi({{"liveevent.timecountingdown", countingDown}}); }
void UpdateLiveEventStarted(bool started) { WriteUi({{"liveevent.started", started}}); }

// Offers, purchases and other texts

void UpdateLimitedTimeOfferTimeText(Engine::TimeSpan left) {
    WriteUi({{"limitedtimeoffer.remainingtime", Util::FormatTimeSpan(left)}});
}

void UpdateLimitedTimeOfferRewardText(int diamonds, int coins) {
    WriteUi({{"diamond", std::to_string(diamonds)}, {"coin", std::to_string(coins)}}, "limitedtimeoffer.");
}

void UpdateLimitedTimeOfferPriceText(const std::string& price) { WriteUi({{"limitedtimeoffer.price", price}}); }

void UpdateRestorePurchasesPopup(std::string_view status) {
    // Exact comparison, so exactly one of the three flags below is on for whatever text comes in.
    const bool success = status == "success", fail = status == "fail";
    WriteUi({{"success.active", success}, {"fail.active", fail}, {"loading.active", !success && !fail}},
            "restorepurchases.");
}

void UpdateCredits(const std::string& text) { WriteUi({{"credits", text}}); }

// A code without a picture writes nothing, and the flag shown before stays.
void UpdateFlag(std::string_view countryCode) {
    if (const Engine::Sprite flag = GetSpriteFromPack(Flags(), countryCode)) WriteUi({{"flag", flag}});
}

// "_" serves twice: as the default when no country is stored, and as the picture when the stored
// one has no match.
Engine::Sprite GetFlag() {
    const Engine::Sprite flag = GetSpriteFromPack(Flags(), GameServices::GetDB().GetString("flag", "_"));
    return flag ? flag : GetSpriteFromPack(Flags(), "_");
}

void UpdateFacebookGiftcount(int count) { WriteUi({{"giftcount", count}, {"hasgift", count > 0}}, "facebook."); }

}  // namespace ZazaVediv::Plonko::UiUtils
