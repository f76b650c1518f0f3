#pragma once

#include <optional>

#include "Ads/Engine/BannerRectangle.h"
#include "Engine/Core/Callback.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/Advertising/RewardedAdNotificationType.h"

namespace ZazaVediv::Plonko {

// What a rewarded video is offered for.
enum class RewardedSurfaces { RewardMultiplier, CastSpell, OpenChest };

using Framework::RewardedAdNotificationType;

using Tarvo::Ads::BannerPosition;

// The game's one door to advertising.
class IAdProvider : public Framework::IService {
  public:
    virtual void PrepareRewardedVideo() = 0;
    // Also true for players who bought to be rewarded without a video.
    virtual bool CanShowRewardedVideo() = 0;
    // Calls back only when the player has earned the reward.
    virtual void ShowRewardedVideo(Engine::Callback<void()> callback, std::optional<RewardedSurfaces> surface) = 0;

    virtual void NotifyRewardedAd(RewardedAdNotificationType flags, std::optional<RewardedSurfaces> surface) = 0;

    // Whether there are any between the stages. Only then freedom from them is offered.
    virtual bool HasInterstitials() const = 0;
    virtual void PrepareInterstitial() = 0;
    virtual bool CanShowInterstitial() = 0;
    virtual void ShowInterstitial() = 0;

    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void SetBannerPosition(BannerPosition position) = 0;
};

}  // namespace ZazaVediv::Plonko
