#pragma once

#include "Framework/Services/Advertising/AdTypeApi.h"
#include "Framework/Services/Advertising/RewardedAdNotificationType.h"

namespace Tarvo::Ads {
struct CreditEventArgs;
}

namespace ZazaVediv::Framework {

// An ad that the player asks to see. The dismissal of a view tells whether he has earned the reward.
class RewardedAdApi : public AdTypeApi {
  public:
    explicit RewardedAdApi(AdvertisingService& service) : AdTypeApi(service, AdType::RewardedAd) {}

    // What the SDK's servers say about a reward, some time after the view. The game does not wait for it.
    Engine::Event<const Tarvo::Ads::CreditEventArgs&> OnCreditValidated;

    // Tells the SDK what became of an offer to watch.
    void Notify(RewardedAdNotificationType flags, const std::string& surfaceName);
};

}  // namespace ZazaVediv::Framework
