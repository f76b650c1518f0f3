/*
 * Answers analytics calls with debug lines and sends nothing. Start makes it ready at once,
 * without waiting for anything. Event parameters are accepted but do not show in the log.
 */
#pragma once

#include "Framework/Services/Analytics/AbstractAnalyticsAdapter.h"

namespace ZazaVediv::Framework {

// Only writes down what it is told, for whoever wants to see it.
class MockAnalyticsAdapter : public AbstractAnalyticsAdapter {
  public:
    // Public, so that other code can name this adapter without having one.
    static constexpr const char* ImplementationId = "Mock";

    std::string GetImplementationId() const override { return ImplementationId; }
    void Start() override {
        _isReady = true;
        Log().Debug("Mock Analytics starting");
    }
    void Destroy() override { Log().Debug("Mock Analytics destroying"); }
    void Enable(bool isEnabled) override { Log().Debug("Enable called with parameter: {0}", isEnabled); }

    // The amount is in hundredths and is logged undivided: 1.99 appears as 199.
    void TrackRevenue(int amount, const EventData&) override { Log().Debug("Tracking Revenue: {0}", amount); }
    void TrackEvent(const std::string& name, const EventData&) override { Log().Debug("Tracking Event: {0}", name); }
    AnyValue CreateServerRevenueEvent(int amount, const EventData&) override {
        Log().Debug("Creating Server Revenue Event: {0}", amount);
        // Empty, so the caller has no record to hand to a server.
        return {};
    }
    // The factory is dropped without being called, so only the key can be seen.
    void AddConfigFromContext(const std::string& key, ValueFactory) override {
        Log().Debug("Adding config from context: {0}", key);
    }
    void RemoveConfigFromContext(const std::string& key) override {
        Log().Debug("Removing config from context: {0}", key);
    }
    void DestroyAnalyticsData() override { Log().Debug("Destroy Analytics Data called..."); }
};

}  // namespace ZazaVediv::Framework
