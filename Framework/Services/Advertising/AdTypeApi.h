#pragma once

#include <functional>
#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Trackable.h"

namespace ZazaVediv::Framework {

class AdvertisingService;
enum class RewardedAdNotificationType;
using Tarvo::Ads::Engine::AdEventArgs;
using Tarvo::Ads::Engine::AdMoment;
using Tarvo::Ads::Engine::AdType;

// What the game can do with its interstitials, or with its rewarded ads. Nothing here throws: while there are no
// advertisements, for whatever reason, nothing is available and nothing happens.
class AdTypeApi : public Engine::Trackable {
  public:
    AdTypeApi(AdvertisingService& service, AdType type) : _service(service), _type(type) {}

    Engine::Event<AdMoment, const AdEventArgs&> OnMoment;

    // One is loaded and can be shown.
    bool IsAvailable() const;
    // Loads one, unless that is done or under way.
    void Precache();
    void Show(const std::string& surfaceName);
    // Shows one, or loads one for the next time. Calls back at its end: with what the dismissal told, or with nullptr
    // when the player did not see any.
    using Finalize = std::function<void(const AdEventArgs* dismissal)>;
    void ShowIfAvailableOrPrecache(const std::string& surfaceName, Finalize onFinalize);

    void Notify(RewardedAdNotificationType flags, const std::string& surfaceName);

  private:
    AdvertisingService& _service;
    const AdType _type;
    Engine::Connection _showing;
};

}  // namespace ZazaVediv::Framework
