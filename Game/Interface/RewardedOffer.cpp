/*
 * Carries an offer of a reward for a video from its showing to its payment. Announce and its two
 * halves report that the offer is there. Take then pays at once if the player has the skip, or
 * starts a video and leaves the payment to a callback. Both look at the skip before they ask for a
 * video, so its owner need not wait for one to load.
 */
#include "Game/Interface/RewardedOffer.h"

#include "Engine/Core/Log.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using enum RewardedAdNotificationType;

void RewardedOffer::Announce() const {
    const bool isThere = PlayerUtils::HasSkipRV() || GameServices::GetAdManager().CanShowRewardedVideo();
    if (isThere) NotifyPrompt();
    else GameServices::GetAdManager().PrepareRewardedVideo();  // the button comes with it
    UiUtils::UpdateRewardedStatus(isThere);
    ReportVisible();
}

void RewardedOffer::NotifyPrompt() const {
    GameServices::GetAdManager().NotifyRewardedAd(DidPrompt | DidSurface, surface);
}

void RewardedOffer::ReportVisible() const {
    UiUtils::UpdateSkipRV(PlayerUtils::HasSkipRV());
    if (PlayerUtils::HasSkipRV()) AnalyticsUtils::SendRewardedFunnelEvent(type, "visible");
}

// True means that the reward was given or a video was asked for, not that the video was watched.
bool RewardedOffer::Take(std::function<void()> onReward) const {
    AnalyticsUtils::SendRewardedFunnelEvent(type, "click");
    if (PlayerUtils::HasSkipRV()) {
        AnalyticsUtils::SendRewardedFunnelEvent(type, "rewarded_skip");
        onReward();
        return true;
    }
    IAdProvider& ads = GameServices::GetAdManager();
    const bool hasVideo = ads.CanShowRewardedVideo();
    // The wish for a chest counts also when it cannot be met.
    if (hasVideo || surface == RewardedSurfaces::OpenChest) {
        ads.NotifyRewardedAd(DidPromptAccept | DidSurfaceClick, surface);
    }
    if (!hasVideo) {
        Engine::Log::Plain("no video available");
        AnalyticsUtils::SendRewardedFunnelEvent(type, "fail_to_fill");
        return false;
    }
    AnalyticsUtils::SendUIEvent(tap, screen);
    // It may run long after this call has returned, so it holds its own copies of the offer and
    // the reward. The string views in the copy still point at the caller's text, which has to live
    // as long.
    const auto earned = [offer = *this, onReward = std::move(onReward)] {
        GameServices::GetDB().SetBool("can_show_shiny_button", true, true);
        AnalyticsUtils::SendRewardedFunnelEvent(offer.type, "success");
        AnalyticsUtils::SendUIEvent("rewarded", offer.screen);
        onReward();
        // Comes after onReward, so that what the reward changed is in the data written out.
        GameServices::GetDB().PersistData(Engine::Flush::Yes);  // not even a power cut takes it away
    };
    ads.ShowRewardedVideo(earned, surface);
    return true;
}

}  // namespace ZazaVediv::Plonko
