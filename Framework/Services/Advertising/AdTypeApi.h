#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Trackable.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Advertising/AdNews.h"

namespace Engine {
class Sprite;
}

namespace Tarvo::Ads {
class QADEManager;
}

namespace ZazaVediv::Framework {

class AdvertisingService;
enum class AdSlotPickBehavior;

// What the game can do with its advertisements of one type. Nothing here throws: while there are none, for whatever
// reason, nothing is available and nothing happens.
class AdTypeApi : public Engine::Trackable, Logs<AdTypeApi> {
  public:
    AdTypeApi(AdvertisingService& service, AdType type) : _service(service), _type(type) {}

    AdType Type() const { return _type; }
    Engine::Event<AdMoment, const AdEventArgs&> OnMoment;

    bool Exists() const;
    // One is loaded and can be shown.
    bool IsAvailable() const;
    // Loads one, unless that is done or under way. Custom content comes with CustomContentNews.
    void Precache();
    void Show(const std::string& surfaceName = {});
    void Destroy();
    // The same with another slot than the one in use.
    void DestroyAdOf(const std::string& slot);

    // Called once, when the ad was dismissed (success) or has failed, with the arguments of that event; nullptr when
    // there was no ad to show.
    using Finalize = Engine::Callback<void(bool success, const AdEventArgs* told)>;
    // Shows one if it can. False when it could not.
    bool ShowIfAvailable(const std::string& surfaceName, Finalize onFinalize);
    // The same, or loads one for the next time.
    bool ShowIfAvailableOrPrecache(const std::string& surfaceName, Finalize onFinalize = {});
    // One is being shown, and the caller waits for its end.
    bool IsBeingSeen() const { return _showing.IsConnected(); }

    // Uses another slot from now on: the next one, or a certain one. The old slot's ad is destroyed at the next
    // Precache, Show or Destroy. False, with nothing changed, when that is not possible.
    bool NextAdSlot(std::optional<AdSlotPickBehavior> behavior = {}, const std::string& group = {});
    bool SetActiveAdSlot(const std::string& slot);

    // A picture that may stand beside an offer to watch the ad. Exactly one callback is called, on a later frame;
    // neither when there are no ads at all.
    std::string GetOfferImageUrl() const;
    void GetOfferImage(Engine::Callback<void(const Engine::Sprite&)> onSuccess,
                       Engine::Callback<void(const std::string& error)> onFail) const;

  protected:
    // Before something is done with an ad: the slot to do it with, if it can be done.
    std::optional<std::string> Begin(std::string_view doing);
    Tarvo::Ads::QADEManager& Manager() const;

    AdvertisingService& _service;

  private:
    void DestroyScheduledAdSlots();
    // The slot in use was changed: the ad of the one before goes, but never that of the present one.
    void ScheduleToDestroy(const std::optional<std::string>& before, const std::string& now);

    const AdType _type;
    std::vector<std::string> _scheduledToDestroy;
    Engine::Connection _showing;
};

}  // namespace ZazaVediv::Framework
