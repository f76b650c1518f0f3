#pragma once

#include <functional>

#include "Ads/Engine/BannerRectangle.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

class AdTypeApi;

// Advertisements, as far as there are any.
class IAdvertisingService : public IService {
  public:
    // The ads SDK has answered: whether it can be used. It may do so again.
    Engine::Event<bool> OnSdkInitialized;
    virtual bool IsInitialized() const = 0;

    virtual AdTypeApi& InterstitialAd() = 0;
    virtual AdTypeApi& RewardedAd() = 0;

    // A banner that finds no advertisement takes no room.
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void SetBannerPosition(Tarvo::Ads::Engine::BannerPosition position) = 0;

    // Calls once the SDK has answered: now if it has, else later or never. Calls that wait run in the order made.
    virtual void CreateGuardInitializationZone(std::function<void(bool)> onContinue) = 0;

    // Takes all advertisements away until they are enabled again.
    virtual void Disable() = 0;
    virtual void Enable() = 0;
    virtual bool IsDisabled() const = 0;
};

}  // namespace ZazaVediv::Framework
