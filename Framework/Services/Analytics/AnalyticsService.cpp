/*
 * Passes events, revenue and configuration changes on to a list of adapters and takes the adapters
 * through Awake, Start and OnServiceReady. Awake builds the list and Start makes the service
 * ready; until then reports are dropped with a log entry. The attribution adapter has a longer
 * way: OfferAttributionAdapter checks the tracking question, AwaitAgeGate waits for the age gate,
 * and Add makes up the steps that _serviceAwakeCompleted and _serviceStartCompleted record as
 * done. Adapters tell each other things through PublishEvent, which does its work on the
 * dispatcher's owner thread.
 */
#include "Framework/Services/Analytics/AnalyticsService.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Ref.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/Threading/ThreadDispatcher.h"
#include "Framework/Services/Analytics/AnalyticsImplementationEvent.h"
#include "Framework/Services/Analytics/AppsFlyerAdapter.h"
#include "Framework/Services/Analytics/AttributionProviders.h"
#include "Framework/Services/Analytics/KestAnalyticsAdapter.h"
#include "Framework/Services/Analytics/MockAnalyticsAdapter.h"
#include "Framework/Services/Privacy/IComplianceService.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kAnalyticsContext = "AnalyticsService";
constexpr const char* kStoredProvider = "TrackingAttributionImplId";

// Null means that no payload has come from this id. The pointer leads into the map itself: later
// inserts leave it valid, but a newer payload of the same id changes what it shows.
const EventPayload* Find(const std::map<std::string, EventPayload>& payloads, const std::string& id) {
    const auto found = payloads.find(id);
    return found == payloads.end() ? nullptr : &found->second;
}

}  // namespace

AnalyticsService::AnalyticsService(std::vector<Adapter> implementations)
    : _implementations(std::move(implementations)), _makesItsAdapters(false) {}

AnalyticsService::Adapter AnalyticsService::CreateOwnAdapter() {
    return std::make_shared<KestAnalyticsAdapter>(*_db, *_userService, *_coreComplianceService);
}

AnalyticsService::Adapter AnalyticsService::CreateAttributionAdapter() {
    return std::make_shared<AppsFlyerAdapter>(*_userService);
}

void AnalyticsService::Awake() {
    Log().Info("Initializing AnalyticsService...");
    const Context& context = Context::GetInstance();
    _environment =
        context.Read<Framework::Environment>(kAnalyticsContext, "Environment").value_or(ApplicationInfo::Environment());
    RememberAttributionProvider();
    _db->OnAdapterFailed
        .Subscribe(this,
                   [this](const Engine::OrderedMap<std::string>& payload) {
                       TrackEvent("data_adapter_inconsistency", EventData(payload.begin(), payload.end()));
                   })
        .Keep();

    if (_makesItsAdapters) {
        // CreateOwnAdapter is virtual and may give null, which must not get into the list, because
        // the loops over it dereference every entry.
        if (const Adapter own = CreateOwnAdapter()) _implementations.push_back(own);
        // Subscribed whatever the run mode is. Even when ChooseAttributionAdapter says None below,
        // a later change of the consent can still bring the attribution adapter in.
        _coreComplianceService->OnAppleAppTrackingTransparencyConsentChanged
            .Subscribe(this, [this](AppTrackingAuthorizationStatus) { OfferAttributionAdapter(); })
            .Keep();
        const auto mode = context.Read<ATTAttributionAdapterRunMode>(kAnalyticsContext, "ATTAttributionRunMode")
                              .value_or(ATTAttributionAdapterRunMode::Normal);
        const bool isAuthorized = _coreComplianceService->IsAppleAppTrackingTransparencyConsentAuthorized();
        const AttributionAdapterKind kind = ChooseAttributionAdapter(mode, DeviceInfo::Platform(), isAuthorized);
        if (kind == AttributionAdapterKind::Partner) OfferAttributionAdapter();
        if (kind == AttributionAdapterKind::Mock) _implementations.push_back(std::make_shared<MockAnalyticsAdapter>());
    }
    // Without the section no adapter is woken and _serviceAwakeCompleted stays false, so an
    // adapter that Add takes in afterwards is not woken either.
    if (!context.HasContext(kAnalyticsContext)) {
        return Log().Fatal("The context 'AnalyticsService' is not defined. Analytics Service will not be initialized.");
    }
    // An adapter that Add has put into the list during this method is woken here and not there,
    // since the flag is set only after the loop.
    for (const Adapter& adapter : _implementations) Wake(*adapter);
    _serviceAwakeCompleted = true;
}

// To be run once for an adapter, as a second run would subscribe the relays again. The relays and
// the service are set before Awake, so that the adapter can raise session events and reach its
// service from within it.
void AnalyticsService::Wake(IAnalyticsAdapter& adapter) {
    const auto relay = [this](Engine::Event<>& from, Engine::Event<>& to) {
        from.Subscribe(this, [&to] { to.Raise(); }).Keep();
    };
    relay(adapter.OnSessionEnding, OnSessionEnding);
    relay(adapter.OnSessionEnded, OnSessionEnded);
    relay(adapter.OnSessionCreated, OnSessionCreated);
    adapter.SetService(this);
    adapter.Awake();
}

void AnalyticsService::RememberAttributionProvider() {
    const Context& context = Context::GetInstance();
    const auto requested = context.Read<std::string>(kAnalyticsContext, "AttributionImplementationId");
    const auto isOlderForced = context.Read<bool>(kAnalyticsContext, "AttributionImplementationForceToUseOlderVersion");
    const std::string stored = _db->GetString(kStoredProvider);
    // A missing id is passed as an empty text, which Choose resolves to the first known provider.
    // On the first launch the stored id is empty too, so the result differs from it and is saved;
    // later launches write only after a switch.
    const std::string provider =
        AttributionProvider::Choose(requested.value_or(""), stored, isOlderForced.value_or(false));
    if (provider == stored) return Log().Debug("Using Tracking Attribution Provider '{0}'.", provider);
    Log().Debug("Saving Tracking Attribution Provider '{0}' for locking it to use future launches.", provider);
    _db->SetString(kStoredProvider, provider, true);
}

// Adds the attribution adapter once the age gate is verified. Does nothing while the platform's question about tracking
// is open; the answer calls this again.
void AnalyticsService::OfferAttributionAdapter() {
    if (_coreComplianceService->IsAppleAppTrackingSupportedOnCurrentDevice() &&
        _coreComplianceService->AppleAppTrackingTransparencyUserConsentStatus() ==
            AppTrackingAuthorizationStatus::NotDetermined) {
        return;
    }
    // The adapter is made before the check for duplicates because its id is known only from the
    // object. A surplus one is simply released on return.
    const Adapter adapter = CreateAttributionAdapter();
    if (!adapter) return;
    if (const std::string id = adapter->GetImplementationId(); GetImplementationById(id)) {
        return Log().Warn("Attribution Implementation already added. Cannot be adding twice: '{0}'", id);
    }
    // The compliance service may turn up later than this call, so the callback holds a Ref and
    // does nothing once this service is gone. The adapter is held by its shared pointer until
    // then.
    const auto await = [self = Engine::Ref(*this), adapter](IComplianceService& compliance) {
        if (self) self->AwaitAgeGate(compliance, adapter);
    };
    ServiceLocator::Instance().GetServiceAsync<IComplianceService>(await);
}

void AnalyticsService::AwaitAgeGate(IComplianceService& compliance, const Adapter& adapter) {
    if (compliance.IsAgeGateVerified()) return Add(adapter);
    Log().Debug("Age gate did yet verified. Listening the OnAgeGateVerified event. Adapter: " +
                adapter->GetImplementationId());
    _awaitedAgeGate = compliance.OnAgeGateVerified.Subscribe(this, [this, adapter] {
        _awaitedAgeGate.Leave();
        Add(adapter);
    });
}

// Brings an adapter as far as the service has come itself.
void AnalyticsService::Add(const Adapter& adapter) {
    // The check in OfferAttributionAdapter is not enough: two offers can both wait for the age
    // gate while neither is in the list. The second to arrive here enables the first one and is
    // not added.
    if (IAnalyticsAdapter* present = GetImplementationById(adapter->GetImplementationId())) {
        return present->Enable(true);
    }
    Log().Debug("Age gate verified. Adding Analytics Adapter: " + adapter->GetImplementationId());
    _implementations.push_back(adapter);
    // Between Awake and Start only the first branch runs, and the loop in Start does the rest.
    // After Start both run. Before the end of Awake neither does, and the adapter just waits in
    // the list.
    if (_serviceAwakeCompleted) Wake(*adapter);
    if (_serviceStartCompleted) {
        adapter->Start();
        if (adapter->IsReady()) adapter->OnServiceReady();
    }
}

void AnalyticsService::Start() {
    for (const Adapter& adapter : _implementations) {
        adapter->Start();
        if (!adapter->IsReady()) {
            // The first adapter that is not ready ends the whole start: those after it are not
            // started, _isReady stays false, and Report passes nothing on to any adapter.
            return Log().Fatal("'" + adapter->GetImplementationId() +
                               "' AnalyticsAdapter is not ready. Please check the Config.");
        }
    }
    // Must precede the loop: an adapter may publish from OnServiceReady, and PublishEvent raises
    // nothing while CheckReady fails.
    _isReady = true;
    for (const Adapter& adapter : _implementations) adapter->OnServiceReady();
    _serviceStartCompleted = true;
}

void AnalyticsService::Destroy() {
    for (const Adapter& adapter : _implementations) adapter->Destroy();
}

bool AnalyticsService::CheckReady() const {
    if (!_isReady) {
        Log().Fatal("You cannot use this service, because it is not ready. Please make sure that is properly booted.");
    }
    return _isReady;
}

void AnalyticsService::Report(const std::function<void(IAnalyticsAdapter&)>& report) const {
    if (!CheckReady()) return;
    for (const Adapter& adapter : _implementations) {
        Engine::Guarded("report to " + adapter->GetImplementationId(), [&] { report(*adapter); });
    }
}

void AnalyticsService::TrackEvent(const std::string& eventName, const EventData& eventData) {
    Report([&](IAnalyticsAdapter& adapter) { adapter.TrackEvent(eventName, eventData); });
}

void AnalyticsService::TrackRevenue(int amount, const EventData& parameters) {
    Report([&](IAnalyticsAdapter& adapter) { adapter.TrackRevenue(amount, parameters); });
}

// An unknown id gives an empty value. The adapter only builds the record for the caller; readiness
// is not checked here.
AnyValue AnalyticsService::CreateServerRevenueEvent(const std::string& implementationId, int amount,
                                                    const EventData& parameters) {
    IAnalyticsAdapter* adapter = GetImplementationById(implementationId);
    return adapter ? adapter->CreateServerRevenueEvent(amount, parameters) : AnyValue();
}

void AnalyticsService::DestroyAnalyticsData() {
    for (const Adapter& adapter : _implementations) adapter->DestroyAnalyticsData();
}

// The pointer refers to the adapter, not to its place in the list, so it outlasts growth of the
// vector. The service keeps the ownership.
IAnalyticsAdapter* AnalyticsService::GetImplementationById(const std::string& id) const {
    const auto found =
        std::ranges::find(_implementations, id, [](const Adapter& adapter) { return adapter->GetImplementationId(); });
    return found == _implementations.end() ? nullptr : found->get();
}

void AnalyticsService::PublishEvent(const AnalyticsImplementationEvent& event) {
    ThreadDispatcher& mainThread = ThreadDispatcher::GlobalInstance();
    if (!mainThread.IsOnOwnerThread()) {
        // The caller's event may be gone when the main thread gets to it, hence the copy. Copy is
        // virtual, so a TrackEventRequest keeps its own fields. The service is looked up anew
        // instead of capturing this.
        return mainThread.RunOnOwnerThreadAsync([later = event.Copy()] {
            ServiceLocator::Instance().GetService<IAnalyticsService>().PublishEvent(*later);
        });
    }
    // Payloads are stored before the readiness check, so one that comes too early can still be
    // fetched by id although its event is not raised. A later payload from the same adapter
    // replaces the earlier one.
    if (event.type == AnalyticsImplementationEvent::kTrackingProviderConversion) {
        _trackingProviderConversionPayload[event.implementationId] = event.payload;
    } else if (event.type == AnalyticsImplementationEvent::kTrackingProviderAppOpenAttribution) {
        _trackingProviderAppOpenAttributionPayload[event.implementationId] = event.payload;
    }
    if (CheckReady()) ImplementationEventDelegate.Raise(event);
}

const EventPayload* AnalyticsService::GetTrackingProviderConversionPayload(const std::string& id) const {
    return Find(_trackingProviderConversionPayload, id);
}
const EventPayload* AnalyticsService::GetTrackingProviderAppOpenAttributionPayload(const std::string& id) const {
    return Find(_trackingProviderAppOpenAttributionPayload, id);
}

void AnalyticsService::AddConfigFromContext(const std::string& key, const IAnalyticsAdapter::ValueFactory& value) {
    for (const Adapter& adapter : _implementations) adapter->AddConfigFromContext(key, value);
}

void AnalyticsService::RemoveConfigFromContext(const std::string& key) {
    for (const Adapter& adapter : _implementations) adapter->RemoveConfigFromContext(key);
}

}  // namespace ZazaVediv::Framework
