#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Advertising/IAdvertisingService.h"
#include "Game/Core/IAdProvider.h"

namespace ZazaVediv::Plonko {

// Decides who sees advertisements, and leads from the wish for a reward to the reward.
class AdService : public Framework::AbstractService, public IAdProvider {
  public:
    void Start() override;

    void PrepareRewardedVideo() override;
    bool CanShowRewardedVideo() override;
    void ShowRewardedVideo(Engine::Callback<void()> callback, std::optional<RewardedSurfaces> surface) override;
    void NotifyRewardedAd(RewardedAdNotificationType flags, std::optional<RewardedSurfaces> surface) override;

    bool HasInterstitials() const override;
    void PrepareInterstitial() override;
    bool CanShowInterstitial() override;
    void ShowInterstitial() override;

    void ShowBanner() override;
    void HideBanner() override;
    void SetBannerPosition(BannerPosition position) override;

  private:
    bool HasRewardedVideo() const;
    // Does it as soon as the ads SDK can be used; never if it cannot.
    void WhenReady(std::function<void()> work);

    Framework::ServiceDependency<Framework::IAdvertisingService> _ads{this};
    bool _wantsBanner = false;
};

}  // namespace ZazaVediv::Plonko
