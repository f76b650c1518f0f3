/*
 * Feeds analytics calls to the static client KA through one KAConfig that this adapter fills and
 * shares with it. Start gathers the settings from services and the context, and KA::Init is
 * reached only when ReadContext and the validity check both succeed. Track calls then go straight
 * to KA, while the wishes of other adapters arrive through the service's delegate and pass a
 * once-only check that rests on stored flags. A consent subscription made in the constructor can
 * replace the advertising id later.
 */
#include "Framework/Services/Analytics/KestAnalyticsAdapter.h"

#include <algorithm>
#include <limits>

#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/Analytics/AnalyticsImplementationEvent.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Privacy/DataAccessLinks.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

using SDK::KA;

namespace {

constexpr const char* kAttribution = "Attribution";

// "Attribution" gives "AttributionSent", an event named "Login" gives "EventSent_Login".
// Installations keep these keys in storage, so changing how they are built would let events that
// were already sent go out again.
std::string SentKey(const std::string& name) {
    return name == kAttribution ? KestAnalyticsAdapter::kAttributionSent : KestAnalyticsAdapter::kEventSent + name;
}
std::string RevokeDateKey(const std::string& name) { return SentKey(name) + "_RevokeDate"; }

// One of the right shape where the player's own may not or cannot be had.
std::string AdvertisingId(const IHBRLCoreComplianceService& privacy) {
    // The platform is asked only when access is authorized. Refusal and a missing id both end in
    // DefaultId, which is how SendNewAdvertisingId recognizes that there is no real one.
    const std::string id =
        privacy.IsIDFAAccessAuthorized() ? DataAccessLinks().PlatformAdvertisingId().value_or("") : "";
    return id.empty() ? DataAccessLinks::DefaultId : id;
}

// A value of another type counts as none.
template <class T>
void OverrideFromContext(T& target, const char* key, T least, T most, const char* rule) {
    const T* value = Context::GetInstance().GetData("AnalyticsService", key).As<T>();
    if (!value) return;
    // Both ends are allowed: with 1 and 50, a 50 passes and a 51 throws, leaving the target as it
    // was.
    if (*value < least || *value > most) throw Engine::InvalidArgument(rule);
    target = *value;
}

}  // namespace

KestAnalyticsAdapter::KestAnalyticsAdapter(IPersistencyService& db, IUserService& userService,
                                           IHBRLCoreComplianceService& privacy)
    : _db(db),
      _userService(userService),
      _coreComplianceService(privacy),
      _config(std::make_shared<SDK::KAConfig>()),
      _trackingConsent(privacy.OnAppleAppTrackingTransparencyConsentChanged.Subscribe(
          this, [this](AppTrackingAuthorizationStatus status) {
              // The other statuses bring no new id, so the one that Start put into the config
              // stays.
              if (status == AppTrackingAuthorizationStatus::Authorized) SendNewAdvertisingId();
          })) {}

void KestAnalyticsAdapter::SetService(IAnalyticsService* service) {
    AbstractAnalyticsAdapter::SetService(service);
    // Left before the null check, so that SetService(nullptr), which Destroy relies on, ends the
    // subscription and a second service does not add to the first.
    _implementationEvents.Leave();
    if (!service) return;
    _implementationEvents = service->ImplementationEventDelegate.Subscribe(
        this, [this](const AnalyticsImplementationEvent& event) { OnImplementationEvent(event); });
}

void KestAnalyticsAdapter::Start() {
    _config->endpoint = Servers::Get().analytics.address;
    // Set before ReadContext, which may replace it with the context's "ApplicationVersion".
    _config->applicationVersion = ApplicationInfo::Version();
    _config->idfa = AdvertisingId(_coreComplianceService);
    _config->idfv = DataAccessLinks().PlatformVendorId();
    _config->userUniqueId = _userService.GetUserId();
    // The context is read first because the validity check needs the settings it brings. When
    // either fails, the client is not initialized and its session events are not relayed.
    _isReady = ReadContext() && KA::IsValidConfig(*_config);
    if (!_isReady) return;
    // Must precede KA::Init, so that the client starts with these limits.
    ReadBufferConfig();
    KA::Init(_config);
    // The lambda holds the target by reference. That is a member of this adapter, so the
    // subscription must not outlive the adapter.
    const auto relay = [this](Engine::Event<>& from, Engine::Event<>& to) {
        from.Subscribe(this, [&to] { to.Raise(); }).Keep();
    };
    relay(KA::OnSessionEnding, OnSessionEnding);
    relay(KA::OnSessionEnded, OnSessionEnded);
    relay(KA::OnSessionCreated, OnSessionCreated);
}

// The chain stops at the first setting that fails, and those after it keep their earlier values.
// Only "ApplicationId" is marked as required.
bool KestAnalyticsAdapter::ReadContext() {
    return HasContext() && SetConfigFromContext(_config->applicationId, "ApplicationId", Config::Required) &&
           SetConfigFromContext(_config->applicationVersion, "ApplicationVersion") &&
           SetConfigFromContext(_config->payloadAdditions, "PayloadExtras") &&
           SetConfigFromContext(_revokeEventPersistency, "RevokeEventPersistence");
}

void KestAnalyticsAdapter::ReadBufferConfig() {
    _config->bufferType =
        Context::GetInstance().Read<SDK::BufferType>(kContext, "BufferType").value_or(SDK::BufferType());
    OverrideFromContext(_config->maxBatchEventCountToSent, "BatchEventCountToSent", 1, 50,
                        "Max Batch Event Count to Sent should be between 1 and 50 (inclusive).");
    // The limits have to be floats like the field, or the compiler could not settle on one T.
    OverrideFromContext(_config->maxBatchEventCooldownInSeconds, "MaxBatchEventCooldownInSeconds", 3.0f,
                        std::numeric_limits<float>::max(), "Max batch event cooldown value should be at least 3.0f.");
}

void KestAnalyticsAdapter::SendNewAdvertisingId() {
    const std::string id = AdvertisingId(_coreComplianceService);
    // Consent can be given while no real id is to be had. The subscription then stays, so a later
    // change of consent tries again; after a real id was passed on it is left, and no second one
    // follows.
    if (id == DataAccessLinks::DefaultId) return;
    KA::ProcessNewIDFA(id);
    _trackingConsent.Leave();
}

void KestAnalyticsAdapter::TrackEvent(const std::string& eventName, const EventData& eventData) {
    KA::TrackEvent(eventName, eventData);
}

void KestAnalyticsAdapter::TrackRevenue(int amount, const EventData& parameters) {
    KA::TrackRevenue(amount, parameters);
}

AnyValue KestAnalyticsAdapter::CreateServerRevenueEvent(int amount, const EventData& parameters) {
    auto event = KA::CreateServerRevenueEvent(amount, parameters);
    // When the client makes no event, the caller gets an empty value.
    return event ? AnyValue(std::move(*event)) : AnyValue();
}

void KestAnalyticsAdapter::AddConfigFromContext(const std::string& key, ValueFactory value) {
    // Removing first keeps the key from occurring twice. A repeated key therefore moves to the
    // end, with its new factory.
    RemoveConfigFromContext(key);
    _config->payloadAdditions.emplace_back(key, std::move(value));
}

void KestAnalyticsAdapter::RemoveConfigFromContext(const std::string& key) {
    // Also takes out entries that came from the context's "PayloadExtras", since they stand in the
    // same list.
    std::erase_if(_config->payloadAdditions, [&](const auto& addition) { return addition.first == key; });
}

void KestAnalyticsAdapter::DestroyAnalyticsData() { KA::DestroyAnalyticsData(); }

void KestAnalyticsAdapter::OnImplementationEvent(const AnalyticsImplementationEvent& event) {
    if (const auto* attribution = dynamic_cast<const TrackingProviderAttributionEvent*>(&event)) {
        if (WasSent(kAttribution)) return Log().Debug("Adjust attribution sent previously. Skipping resending.");
        KA::TrackAttribution(attribution->advertisingId);
        // Noted only after the client took the event, so that an exception on the way does not
        // mark it as sent.
        RememberSent(kAttribution);
    } else if (const auto* request = dynamic_cast<const TrackEventRequest*>(&event)) {
        // Requests without onlyOnce neither look at the stored flags nor set them, and go out
        // every time.
        if (request->onlyOnce && WasSent(request->eventName)) {
            return Log().Debug(
                "Event {0} sent previously. Skipping resending due to this event is required only one time.",
                request->eventName);
        }
        KA::TrackEvent(request->eventName, request->parameters);
        if (request->onlyOnce) RememberSent(request->eventName);
    }
}

bool KestAnalyticsAdapter::WasSent(const std::string& name) const {
    return _db.GetBool(SentKey(name)) && !IsRevoked(name);
}

void KestAnalyticsAdapter::RememberSent(const std::string& name) {
    if (const int64_t date = RevokeDate(name)) _db.SetLong(RevokeDateKey(name), date);
    _db.SetBool(SentKey(name), true, true);
}

// Whether the day has come from which on the event may be sent again, and it was not since.
bool KestAnalyticsAdapter::IsRevoked(const std::string& name) const {
    const int64_t date = RevokeDate(name);
    return date != 0 && Engine::DateTime::UtcNow().UnixSeconds() >= date && _db.GetLong(RevokeDateKey(name)) < date;
}

// Gives 0 when the context names no date for the event; both callers take that as none.
int64_t KestAnalyticsAdapter::RevokeDate(const std::string& name) const {
    const auto row = std::ranges::find(_revokeEventPersistency, name, [](const auto& each) { return each.first; });
    return row == _revokeEventPersistency.end() ? 0 : row->second.UnixSeconds();
}

}  // namespace ZazaVediv::Framework
