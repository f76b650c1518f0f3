/*
 * Checks calls from the program, adds what they need and passes them to the one KAnalytics that
 * Init creates. Tracked events are moved to the owner thread first, and only there is the client
 * looked up and the event built. Init has to come first: until then most calls log a hint and do
 * nothing, and the session getters give 0.
 */
#include "Framework/Services/Analytics/Client/KA.h"

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Threading/ThreadDispatcher.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/KAnalytics.h"

namespace ZazaVediv::Framework::SDK {
namespace {

KAnalytics* running = nullptr;  // lives as long as the program
std::string attributionIdField;

bool IsRunning() {
    if (!running) Logger::Of<KA>().Info("SDK has not been initialized. Initialize it first with KestAnalytics.Init().");
    return running;
}

void Track(EventType type, EventData details, EventData parameters) {
    ThreadDispatcher& mainThread = ThreadDispatcher::GlobalInstance();
    if (!mainThread.IsOnOwnerThread()) {
        // The lambda holds copies, since the caller's arguments may be gone when it runs. The
        // event is built there, so it belongs to the session that is current at that time.
        return mainThread.RunOnOwnerThreadAsync([=] { Track(type, details, parameters); });
    }
    if (!IsRunning()) return;
    // Goes to the end, because KAnalytics::Track logs the first detail, which has to stay the
    // event's name or the amount.
    details.emplace_back("app_version", running->Config().applicationVersion);
    running->Track(type, std::move(details), std::move(parameters));
}

}  // namespace

void KA::Init(std::shared_ptr<KAConfig> config) {
    if (!IsValidConfig(*config)) return Log().Info("Invalid configuration provided.");
    if (running) return Log().Info("Already initialized, no action taken.");
    // Assigned only after the constructor has returned. The install and login events that it sends
    // therefore go to the client's own Track and not through this class.
    running = new KAnalytics(std::move(config));
}

// Logs only the first thing that is missing. An empty endpoint is accepted: the client then counts
// sessions but records no events.
bool KA::IsValidConfig(const KAConfig& config) {
    const char* missing =
        config.applicationId.empty()  ? "Config does not provide an application identifier."
        : config.userUniqueId.empty() ? "Config does not provide a unique user identifier."
        : config.applicationVersion.empty()
            ? "Config does not provide an Application Version, events will not be logged without a version."
            : nullptr;
    if (missing) Log().Info(missing);
    return !missing;
}

void KA::ForgetInstall() { KAnalytics::ForgetInstall(); }

void KA::TrackEvent(const std::string& eventName, EventData parameters) {
    Log().Info("Tracking Event.");
    Track(EventType::Event, {{"ev", eventName}}, std::move(parameters));
}

void KA::TrackRevenue(int amount, EventData parameters) {
    Log().Info("Tracking Revenue.");
    Track(EventType::Revenue, {{"amount", std::to_string(amount)}}, std::move(parameters));
}

void KA::TrackAttribution(const std::string& attributionId) {
    if (!IsRunning()) return;
    Log().Info("Tracking Attribution.");
    const KAConfig& config = running->Config();
    // The name of the id is taken at the time of this call, so SetAttributionIdField has to come
    // before it; otherwise the id travels as "adid".
    Track(EventType::Event, {{"ev", "id_mapping"}},
          {{attributionIdField.empty() ? "adid" : attributionIdField, attributionId},
           {"idfa", config.idfa},
           {"idfv", config.idfv},
           {"platform", "android"},
           {"attr_platform", ""}});
}

std::optional<Event> KA::CreateServerRevenueEvent(int amount, EventData parameters) {
    // Needs no buffer, so it also works without an endpoint, but no longer once the data has been
    // destroyed.
    if (!IsRunning() || running->IsDataDestroyed()) return std::nullopt;
    Log().Info("Creating Server Revenue Event.");
    return running->CreateEvent(
        EventType::ServerRevenue,
        {{"amount", std::to_string(amount)}, {"app_version", running->Config().applicationVersion}},
        std::move(parameters));
}

void KA::ProcessNewIDFA(const std::string& idfa) {
    if (IsRunning()) running->ProcessNewIDFA(idfa);
}

bool KA::HasPendingEvents() { return running && running->HasPendingEvents(); }

// A running client has to close its session and let go of its buffer before the files are removed,
// so it does the removal itself.
void KA::DestroyAnalyticsData() {
    if (running) running->DestroyAnalyticsData();
    else ClientFiles::RemoveAll();
}

int64_t KA::GetSessionIndex() { return running ? running->GetSessionIndex() : 0; }
int64_t KA::GetSessionTime() { return running ? running->GetSessionTime() : 0; }

void KA::SetAttributionIdField(const std::string& name) {
    // An empty name does not count as set, so a later call can still give one.
    if (!attributionIdField.empty()) return Log().Warn("Attribution Id Field cannot be sending twice.");
    attributionIdField = name;
}

}  // namespace ZazaVediv::Framework::SDK
