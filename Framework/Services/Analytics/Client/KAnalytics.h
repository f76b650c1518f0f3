#pragma once

#include <memory>

#include "Framework/Core/LifeCycle/SortedEventSubscriber.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/DictionaryFile.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/IBuffer.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Analytics/Client/Session.h"

namespace ZazaVediv::Framework::SDK {

// The running analytics client, behind KA. It counts the sessions, and reports the installation once and each new
// session. A session ends when the player leaves the window, whether he minimises it or not, and the next one begins
// before others hear that he is back. What is reported in between belongs to the last one.
class KAnalytics : Logs<KAnalytics> {
  public:
    explicit KAnalytics(std::shared_ptr<KAConfig> config);
    static void ForgetInstall();

    void Track(EventType type, EventData details, std::optional<EventData> payload);
    Event CreateEvent(EventType type, EventData details, std::optional<EventData> payload) const;
    void ProcessNewIDFA(const std::string& idfa);
    bool HasPendingEvents() const { return _buffer && _buffer->HasPendingEvents(); }
    // From now on nothing is reported or kept any more.
    void DestroyAnalyticsData();
    bool IsDataDestroyed() const { return _isDataDestroyed; }

    // Without an open session, those of the last one.
    int64_t GetSessionIndex() const { return _session.GetIndex(); }
    int64_t GetSessionTime() const { return _isSessionOpen ? _session.GetSessionTime() : _lastSessionTime; }
    const KAConfig& Config() const { return *_config; }

  private:
    void OnAway(bool isAway);
    void OpenSession();
    void CloseSession();
    void Terminate();
    void TrackInstall();
    void TrackLogin();
    void TrackPostLogin();

    const std::shared_ptr<KAConfig> _config;
    DictionaryFile _store;
    std::unique_ptr<IBuffer> _buffer;  // none when nothing is to be recorded
    Session _session;
    bool _isSessionOpen = true;
    int64_t _lastSessionTime = 0;
    bool _isDataDestroyed = false;
    InternalEventSubscriber _lifeCycle;
};

}  // namespace ZazaVediv::Framework::SDK
