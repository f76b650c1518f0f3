/*
 * Connects the service with the attribution SDK in both directions. Start reads the configuration
 * and, one frame later, StartSdk registers two callbacks whose JSON answers come back through
 * OnReport as published events. OnServiceReady starts a task that repeats SendInstallId until the
 * SDK has given an id. In the other direction, TrackEvent forwards the events named in the
 * configuration, and TrackRevenue sends the record that CreateServerRevenueEvent builds.
 */
#include "Framework/Services/Analytics/AppsFlyerAdapter.h"

#include <algorithm>

#include "Engine/Core/Application.h"
#include "Engine/Core/Ref.h"
#include "Engine/Platform/InstallAttribution.h"
#include "Framework/Core/TextForm.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Core/Threading/ThreadDispatcher.h"
#include "Framework/Services/Analytics/AnalyticsImplementationEvent.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

using Engine::InstallAttribution;

void AppsFlyerAdapter::Start() {
    // The token map is read last and may be missing, but not of a wrong type. It can hold entries
    // only if all went well, so TrackEvent, which has no check of _isReady, forwards nothing after
    // a failed start.
    _isReady = HasContext() && SetConfigFromContext(_devKey, "AppsFlyerDevKey", Config::Required) &&
               SetConfigFromContext(_customEventTokenMap, "AppsFlyerCustomEventTokenMap");
    if (!_isReady) return;
    SDK::KA::SetAttributionIdField("afid");
    Engine::NextFrame([self = Engine::Ref(*this)] {
        if (self) self->StartSdk();
    });
}

void AppsFlyerAdapter::StartSdk() {
    // The partner may answer on any thread, and only the main thread may copy a Ref.
    const auto self = std::make_shared<const Engine::Ref<AppsFlyerAdapter>>(*this);
    // Builds one callback for each kind of report. The JSON is copied into the task for the main
    // thread, while type and eventName stay bare pointers and so must be literals or static
    // constants. Whether the adapter still exists is asked only on the main thread.
    const auto report = [self](const char* type, const char* eventName, bool onlyOnce) {
        return [=](const std::string& json) {
            ThreadDispatcher::GlobalInstance().RunOnOwnerThreadAsync([=] {
                if (*self) (*self)->OnReport(json, type, eventName, onlyOnce);
            });
        };
    };
    using Event = AnalyticsImplementationEvent;
    InstallAttribution::Start(
        _devKey, {report(Event::kTrackingProviderConversion, "appsflyer_conversion_event", true),
                  report(Event::kTrackingProviderAppOpenAttribution, "appsflyer_appopenttribution", false)});
    InstallAttribution::SetCustomerUserId(_userService.GetUserId());
}

void AppsFlyerAdapter::OnServiceReady() {
    using enum FrameControlledTaskExecutionState;
    FrameControlledTaskManager::GlobalInstance().Push(
        "Sending Attribution ID from AppsFlyer to Hubbrill",
        [self = Engine::Ref(*this)] { return !self || self->SendInstallId() ? Done : Retry; },
        FrameControlledTaskOptions::None, "OnServiceReady");
}

// False while the partner has not given one.
bool AppsFlyerAdapter::SendInstallId() {
    const auto id = InstallAttribution::InstallId();
    // Nothing has been published at this point, so a retry repeats nothing. After success the task
    // ends, and both events go out once for each OnServiceReady.
    if (!id) return false;
    GetService()->PublishEvent(
        TrackEventRequest(ImplementationId, "appsflyer_id_mapping", {{"appsflyer_id", *id}}, true));
    GetService()->PublishEvent(TrackingProviderAttributionEvent(ImplementationId, *id));
    return true;
}

// What the partner says comes from outside: it may be anything.
void AppsFlyerAdapter::OnReport(const std::string& json, const char* type, const char* eventName, bool onlyOnce) {
    std::optional<Engine::OrderedMap<std::optional<Engine::JsonText>>> report;
    try {
        Engine::ReadJson(json, report);
    } catch (const Engine::FormatError& error) {
        return Log().Warn("{0} is no answer that can be read.", eventName, error);
    }
    // A JSON null is readable but leaves the optional empty. Null inside the object is different:
    // {"a": null} keeps its row, with no value in data and an empty AnyValue in the payload.
    if (!report) {
        return Log().Warn("{0} is null. May be a SDK internal error?",
                          onlyOnce ? "ConversionData" : "AppOpenAttributionData");
    }
    EventData data;
    for (const auto& [key, value] : *report) {
        data.emplace_back(key, value ? std::optional(TextForm(*value)) : std::nullopt);
    }
    AnalyticsImplementationEvent event;
    event.implementationId = ImplementationId;
    event.type = type;
    for (const auto& [key, value] : data) event.payload.emplace_back(key, value ? AnyValue(*value) : AnyValue());
    GetService()->PublishEvent(event);
    // Must stay last, as it moves data away, from which the payload was filled.
    GetService()->PublishEvent(TrackEventRequest(ImplementationId, eventName, std::move(data), onlyOnce));
}

void AppsFlyerAdapter::TrackEvent(const std::string& eventName, const EventData& eventData) {
    const auto isForwarded = [&](const auto& row) { return row.first == eventName; };
    if (std::ranges::none_of(_customEventTokenMap, isForwarded)) return;
    InstallAttribution::Values values;
    for (const auto& [key, value] : eventData) values[key] = value.value_or("");
    InstallAttribution::SendEvent(eventName, values);
}

void AppsFlyerAdapter::TrackRevenue(int amount, const EventData& parameters) {
    if (!_isReady) return;
    const AnyValue record = CreateServerRevenueEvent(amount, parameters);
    // The type has to match what CreateServerRevenueEvent puts into the AnyValue; change both
    // together.
    const auto& [name, values] = record.Get<KGAppsFlyerEvent>();
    InstallAttribution::SendEvent(name, {values.begin(), values.end()});
}

AnyValue AppsFlyerAdapter::CreateServerRevenueEvent(int amount, const EventData& parameters) {
    return KGAppsFlyerEvent{"af_purchase",
                            {{"af_currency", GetIsoCurrencyCode(parameters)},
                             {"af_revenue", Engine::Decimal(amount, 2).ToText()},
                             {"af_quantity", "1"}}};
}

}  // namespace ZazaVediv::Framework
