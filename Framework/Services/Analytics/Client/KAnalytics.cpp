/*
 * Turns the life cycle of the program into sessions and reports installation, logins and other
 * events through the buffer. The constructor opens a session, has waiting events tried again, and
 * then reports the installation, if that is still due, and a login. Later, pause and focus changes
 * close and reopen the session, and a login follows only when its number has changed. Session and
 * install mark share one store on the disk. Without an endpoint there is no buffer, and the
 * tracking methods return early.
 */
#include "Framework/Services/Analytics/Client/KAnalytics.h"

#include <limits>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Text.h"
#include "Engine/Platform/Device.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"

namespace ZazaVediv::Framework::SDK {
namespace {

constexpr const char* kInstallSent = "installSent";

// "02:00:00" two hours east of UTC, "-05:00:00" five hours west.
std::string Timezone() {
    const Engine::Clock& clock = Engine::Clock::Current();
    // The sign is taken off first, as division would otherwise carry it into each part. For -19800
    // seconds the parts are 5, 330 % 60 = 30 and 0, which gives "-05:30:00".
    const int offset = clock.LocalOffsetSeconds(clock.UtcTicks()), seconds = std::abs(offset);
    return (offset < 0 ? "-" : "") +
           Engine::Text::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace

// The store has to be declared before the session, which reads and writes it while being
// constructed. The session number is thus settled before the first event is built.
KAnalytics::KAnalytics(std::shared_ptr<KAConfig> config)
    : _config(std::move(config)),
      _store(ClientFiles::Path(ClientFiles::kStore)),
      _buffer(_config->endpoint.empty() ? nullptr : IBuffer::Create(*_config)),
      _session(_store),
      _lifeCycle(std::numeric_limits<int>::min(), "AnalyticsEventLifeCycleSubscriber") {
    Log().Info("Initializing Kest Analytics in DEBUG mode.");
    // On a desktop most players do not minimise a window but go on in another one.
    _lifeCycle.OnPauseStateChanged.Subscribe(nullptr, [this](bool isPaused) { OnAway(isPaused); }).Keep();
    _lifeCycle.OnFocusStateChanged.Subscribe(nullptr, [this](bool isFocused) { OnAway(!isFocused); }).Keep();
    _lifeCycle.OnQuit.Subscribe(nullptr, [this] { Terminate(); }).Keep();
    AppLifeCycleManager::RegisterSortedEventSubscriber(_lifeCycle);
    if (_buffer) _buffer->KickQueue();
    if (!_store.HasKey(kInstallSent)) TrackInstall();
    TrackLogin();
}

// Opens the store by itself, so no client has to be running. A client that is constructed
// afterwards finds the key gone and reports the installation.
void KAnalytics::ForgetInstall() {
    DictionaryFile store(ClientFiles::Path(ClientFiles::kStore));
    if (!store.HasKey(kInstallSent)) return;
    store.Remove(kInstallSent);
    store.Write();
}

Event KAnalytics::CreateEvent(EventType type, EventData details, std::optional<EventData> payload) const {
    return EventFactory::CreateEvent(_session, type, std::move(details), std::move(payload), *_config);
}

void KAnalytics::Track(EventType type, EventData details, std::optional<EventData> payload) {
    if (!_buffer) return;
    // Details must not be empty, as the first one is read here. A value that is absent is logged
    // as an empty text.
    Log().Info("Sending event: {0} {1}", static_cast<char>(type), details.front().second.value_or(""));
    _buffer->Send(CreateEvent(type, std::move(details), std::move(payload)));
}

void KAnalytics::TrackInstall() {
    // Returns before the mark is set, so that an installation without an endpoint is still
    // reported once a later start has one.
    if (!_buffer) return;
    Log().Info("Tracking install.");
    const Engine::Device& device = Engine::Device::Instance();
    Track(EventType::Install,
          {{"idfa_gaid", _config->idfa},
           {"idfv", _config->idfv},
           {"device", device.model},
           {"os", device.operatingSystem},
           {"app_version", _config->applicationVersion},
           {"tz", Timezone()}},
          std::nullopt);
    // Set once the event has been handed to the buffer, not once the server has it: from there on
    // delivery is the buffer's task.
    _store.Set(kInstallSent, "True");
    _store.Write();
}

void KAnalytics::TrackLogin() {
    Log().Info("Tracking login.");
    Track(EventType::Login,
          {{"app_version", _config->applicationVersion}, {"sdk_version", KAConfig::InternalSDKVersion}}, std::nullopt);
    TrackPostLogin();
}

void KAnalytics::TrackPostLogin() {
    if (!_buffer) return;
    Log().Info("Tracking post login.");
    Event event = CreateEvent(EventType::Event, {{"ev", "post_login"}, {"app_version", _config->applicationVersion}},
                              EventData{{"idfa", _config->idfa},
                                        {"idfv", _config->idfv},
                                        {"platform", Engine::Text::Lower(Engine::EnumName(DeviceInfo::Platform()))},
                                        {"app_version", _config->applicationVersion},
                                        {"sdk_version", KAConfig::InternalSDKVersion},
                                        {"v", "1"}});
    // Added after the event has been made, which is why this method does not go through Track.
    // Without the service the field is left out rather than sent as false.
    if (ServiceLocator::Instance().HasService<IHBRLCoreComplianceService>()) {
        const auto& privacy = ServiceLocator::Instance().GetService<IHBRLCoreComplianceService>();
        Set(*event.p, "idfa_authorized", Engine::Text::Of(privacy.IsIDFAAccessAuthorized()));
    }
    _buffer->Send(std::move(event));
}

void KAnalytics::ProcessNewIDFA(const std::string& idfa) {
    // An id can only replace another one: when the configuration has none, the new one is refused,
    // as is an empty or unchanged one.
    if (idfa.empty() || !_config->idfa || *_config->idfa == idfa) {
        return Log().Warn("New IDFA is not valid so cannot be processed.");
    }
    Log().Info("Processing IDFA changes...");
    // The configuration is shared with whoever called Init, who sees the new id too. It has to
    // change before the post login is built from it.
    _config->idfa = idfa;
    TrackPostLogin();
}

// Minimising can report both a pause and a lost focus. The second report finds the session closed
// already and does nothing, and likewise on the way back.
void KAnalytics::OnAway(bool isAway) {
    if (isAway) CloseSession();
    else if (!_isSessionOpen) OpenSession();
}

void KAnalytics::OpenSession() {
    const int64_t last = _session.GetIndex();
    _session = Session(_store);
    _isSessionOpen = true;
    // After 120 seconds away session 7 goes on and no login is sent; after 400 seconds it is
    // session 8, with a login. Listeners are told in both cases.
    if (_session.GetIndex() != last) TrackLogin();
    KA::OnSessionCreated.Raise();
}

void KAnalytics::CloseSession() {
    if (!_isSessionOpen) return;
    // Raised while the session is still open, so listeners can read its running time and track
    // events before its end is written.
    KA::OnSessionEnding.Raise();
    // Session counts on with the clock, so the time is kept here. A session closed at 200 seconds
    // still shows 200 ten minutes later.
    _lastSessionTime = _session.GetSessionTime();
    _session.EndSession();
    _isSessionOpen = false;
    KA::OnSessionEnded.Raise();
}

void KAnalytics::Terminate() {
    // Comes first, so that no later pause or focus change opens a session again.
    AppLifeCycleManager::UnregisterSortedEventSubscriber(_lifeCycle);
    CloseSession();
}

void KAnalytics::DestroyAnalyticsData() {
    Log().Warn("Analytics data will be destroyed");
    _isDataDestroyed = true;
    try {
        // Has to come before the files are removed, since closing the session writes its end to
        // the store. An exception from a listener must not prevent the removal, hence the catch.
        Terminate();
    } catch (const std::exception& exception) {
        Log().Error("An error occured while deleting analytics data", exception);
    }
    _buffer.reset();  // an answer that is still on its way finds nobody
    ClientFiles::RemoveAll();
}

}  // namespace ZazaVediv::Framework::SDK
