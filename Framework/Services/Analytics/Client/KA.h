#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"

namespace ZazaVediv::Framework::SDK {

struct Event;
struct KAConfig;

// The maker's own analytics. Events wait on the disk until the server has them, however long that takes. Those that are
// tracked before Init are dropped.
class KA : Logs<KA> {
  public:
    // Only the first call counts; an incomplete configuration is refused. What is changed in it later applies from the
    // next event on.
    static void Init(std::shared_ptr<KAConfig> config);
    static bool IsValidConfig(const KAConfig& config);
    // Has Init report the installation once more: to a server that does not know of it.
    static void ForgetInstall();

    // These may be called from any thread.
    static void TrackEvent(const std::string& eventName, EventData parameters);
    static void TrackRevenue(int amount, EventData parameters);

    // Tells the server by which id the attribution partner knows this installation.
    static void TrackAttribution(const std::string& attributionId);
    // Under which name that id travels; the first one stays.
    static void SetAttributionIdField(const std::string& name);
    // Makes a revenue event without sending it: a server will do that.
    static std::optional<Event> CreateServerRevenueEvent(int amount, EventData parameters);
    static void ProcessNewIDFA(const std::string& idfa);
    static bool HasPendingEvents();
    static void DestroyAnalyticsData();

    // The sessions are counted from 1 on, their time in seconds; 0 before Init.
    static int64_t GetSessionIndex();
    static int64_t GetSessionTime();
    static inline Engine::Event<> OnSessionEnding, OnSessionEnded, OnSessionCreated;
};

}  // namespace ZazaVediv::Framework::SDK
