#pragma once

#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/UserContext.h"
#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

class AdTypeApi;
class BannerAdApi;
class RewardedAdApi;

// Advertisements, as far as there are any.
class IAdvertisingService : public IService {
  public:
    // The ads SDK has answered: whether it can be used. It may do so again.
    Engine::Event<bool> OnSdkInitialized;
    virtual bool IsInitialized() const = 0;
    // The SDK asks the game to report an event.
    Engine::Event<const Tarvo::Ads::TrackContext&>& OnTrackCall = Tarvo::Ads::AdsRunner::MakeTrackCall;

    virtual BannerAdApi& BannerAd() = 0;
    virtual AdTypeApi& InterstitialAd() = 0;
    virtual AdTypeApi& PrestitialAd() = 0;
    virtual RewardedAdApi& RewardedAd() = 0;
    virtual AdTypeApi& CustomContent() = 0;
    // What the SDK is told of the player. It has no effect until the SDK is about to start.
    virtual Tarvo::Ads::UserContext Targeting() const = 0;

    // Calls once the SDK has answered: now if it has, else later or never. Calls that wait run in the order made.
    virtual void CreateGuardInitializationZone(Engine::Callback<void(bool)> onContinue) = 0;

    // Takes all advertisements away until they are enabled again; custom content stays.
    virtual void Disable() = 0;
    virtual void Enable() = 0;
    virtual bool IsDisabled() const = 0;
};

}  // namespace ZazaVediv::Framework
