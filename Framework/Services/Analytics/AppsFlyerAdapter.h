#pragma once

#include "Engine/Core/Trackable.h"
#include "Framework/Services/Analytics/AbstractAnalyticsAdapter.h"

namespace ZazaVediv::Framework {

class IUserService;

// One event as the attribution partner takes it.
struct KGAppsFlyerEvent {
    std::string eventName;
    Engine::OrderedMap<std::string> eventValues;
};

// Reports purchases and some of the game's events to the partner who finds out where players come from, and tells the
// maker's own analytics by which id the partner knows this installation.
class AppsFlyerAdapter : public AbstractAnalyticsAdapter, public Engine::Trackable {
  public:
    static constexpr const char* ImplementationId = "AppsFlyer";

    explicit AppsFlyerAdapter(IUserService& userService) : _userService(userService) {}

    std::string GetImplementationId() const override { return ImplementationId; }
    void Start() override;
    void OnServiceReady() override;
    // It asks for the player's consent by itself.
    void Enable(bool) override {}

    // Only the events that "AppsFlyerCustomEventTokenMap" names.
    void TrackEvent(const std::string& eventName, const EventData& eventData) override;
    void TrackRevenue(int amount, const EventData& parameters) override;
    AnyValue CreateServerRevenueEvent(int amount, const EventData& parameters) override;
    void AddConfigFromContext(const std::string&, ValueFactory) override {}
    void RemoveConfigFromContext(const std::string&) override {}
    void DestroyAnalyticsData() override {}

  private:
    void StartSdk();
    bool SendInstallId();
    void OnReport(const std::string& json, const char* type, const char* eventName, bool onlyOnce);

    IUserService& _userService;
    std::string _devKey;
    Engine::OrderedMap<std::string> _customEventTokenMap;
};

}  // namespace ZazaVediv::Framework
