#pragma once

#include "Framework/Core/AbstractService.h"
#include "Game/Services/IAdProvider.h"
#include "Game/Services/INotification.h"

// Services of the game that it does not have yet. Each gives the plainest answer that is true without it.
namespace ZazaVediv::Plonko {

// There are no advertisements. Who has bought to be rewarded without a video still is.
class AdsStandIn : public Framework::AbstractService, public IAdProvider {
  public:
    void PrepareRewardedVideo() override;
    bool CanShowRewardedVideo() override;
    void ShowRewardedVideo(std::function<void()>, std::optional<RewardedSurfaces>) override {}
    void NotifyRewardedAd(RewardedAdNotificationType, std::optional<RewardedSurfaces>) override {}
    void PrepareInterstitial() override {}
    bool CanShowInterstitial() override { return false; }
    void ShowInterstitial() override {}
    void ShowBanner() override {}
    void HideBanner() override {}
    void SetBannerPosition(BannerPosition) override {}
};

class NotificationStandIn : public Framework::AbstractService, public INotification {
  public:
    void Init() override {}
    void RegisterNotificationService() override {}
};

}  // namespace ZazaVediv::Plonko
