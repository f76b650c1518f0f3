/*
 * Turns the steps of the tracking question into events named analytics_event_track. The funnel
 * methods go through TrackStep, which sets the event name att_funnel and the step ahead of the
 * step's own values; the game's own popup builds its payload under pre_att_popup instead. Statuses
 * and flags are sent as lower-case text.
 */
#include "Framework/Services/Privacy/HBRLCoreComplianceAnalyticsHelper.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/EventDispatcher.h"

namespace ZazaVediv::Framework {
namespace {

using Status = AppTrackingAuthorizationStatus;

// NotDetermined becomes "notdetermined", without a separator between the words.
std::string TextOf(Status status) { return Engine::Text::Lower(Engine::EnumName(status)); }
// A string literal passed to TextOf would land here too, because a pointer converts to bool, and
// come out as "true"; texts therefore go into the payload directly.
std::string TextOf(bool value) { return value ? "true" : "false"; }

// For a player who is not authorized on a supported, enabled platform, the query step gives
// event_name=att_funnel, step=att_popup_query, is_authorized=false, is_supported=true,
// is_enabled=true, in that order.
void TrackStep(std::string_view step, const EventPayload& parameters) {
    EventPayload payload = {{"event_name", "att_funnel"}, {"step", step}};
    payload.insert(payload.end(), parameters.begin(), parameters.end());
    EventDispatcher::DispatchEvent("analytics_event_track", std::move(payload));
}

}  // namespace

void HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelStepPopupQueryEvent(bool isAuthorized, bool isSupported,
                                                                          bool isEnabled) {
    TrackStep("att_popup_query", {{"is_authorized", TextOf(isAuthorized)},
                                  {"is_supported", TextOf(isSupported)},
                                  {"is_enabled", TextOf(isEnabled)}});
}

void HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelPopupShowStepShownEvent(Status attStatus,
                                                                              std::string_view source) {
    TrackStep("att_popup_show", {{"status", "shown"}, {"att_status", TextOf(attStatus)}, {"source", source}});
}

void HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelPopupShowStepNotShownEvent(std::string_view reason,
                                                                                 Status attStatus,
                                                                                 std::string_view source) {
    TrackStep("att_popup_show",
              {{"status", "not_shown"}, {"reason", reason}, {"att_status", TextOf(attStatus)}, {"source", source}});
}

void HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelStepPopupShowResultEvent(Status newAttStatus,
                                                                               Status appStartStatus) {
    TrackStep("att_popup_result",
              {{"att_status_new", TextOf(newAttStatus)}, {"att_status_appstart", TextOf(appStartStatus)}});
}

void HBRLCoreComplianceAnalyticsHelper::TrackATTFunnelOpenSettingStepEvent() { TrackStep("att_settings_open", {}); }

void HBRLCoreComplianceAnalyticsHelper::TrackATTOnboardingPopupEvent(std::string_view launchReason,
                                                                     std::string_view action,
                                                                     EventPayload customEventDataMap) {
    EventPayload payload = {{"event_name", "pre_att_popup"}, {"type", launchReason}, {"action", action}};
    for (auto& [name, value] : customEventDataMap) {
        // The payload is a list, so a name of the game's that equals one of the three set above
        // would stand in it twice; such entries are dropped. From type=x and level=3 only level=3
        // is added.
        if (name != "event_name" && name != "type" && name != "action") payload.emplace_back(name, std::move(value));
    }
    EventDispatcher::DispatchEvent("analytics_event_track", std::move(payload));
}

}  // namespace ZazaVediv::Framework
