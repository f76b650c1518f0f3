/*
 * Counts the starts of an installation and sends events under the name that belongs to the event
 * and that count. Awake has to run before SendEvent, which refuses everything while _sessionValue
 * is empty.
 */
#include "Framework/Services/Attribution/AttributionService.h"

#include "Framework/Services/Attribution/AttributionManager.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kSessionValue = "_AttributionSessionValue";

}  // namespace

void AttributionService::Awake() {
    // Without a stored count, only a first install session may begin one. Other installations stay
    // uncounted.
    if (!_persistencyService->HasKey(kSessionValue) && !_hbrlAttributionService->IsFirstInstallSession()) return;
    // The -1 makes the first start 0; a stored 0 becomes 1. The count goes on rising past the
    // maximum.
    _sessionValue = _persistencyService->GetInt(kSessionValue, -1) + 1;
    _persistencyService->SetInt(kSessionValue, *_sessionValue, true);
    Log().Debug("New Session value is = {0}", *_sessionValue);
}

void AttributionService::SendEvent(AttributionEvent event) {
    const std::string name = Engine::EnumName(event);
    if (!_sessionValue) {
        return Log().Info(
            "Cannot send attribution event {0}. Attribution events cannot work on pre-iOS 14 existing users.", name);
    }
    // Checked here because GetCvValue throws above the maximum. From 16 on, events are only
    // logged.
    if (*_sessionValue > AttributionManager::kMaxSessionValue) {
        return Log().Info("Cannot send attribution event {0}. Current session value exceed max value {1}.", name,
                          AttributionManager::kMaxSessionValue);
    }
    const int value = AttributionManager::GetCvValue(event, *_sessionValue);
    // The event numbered 0 in session 0 stands for the install itself and is not sent a second
    // time.
    if (value == 0) {
        return Log().Info(
            "Install attribution event already handled by HBRLAttributionService. This log is expected to see on first "
            "time of session event call.");
    }
    Log().Debug("Send Attribution event: {0} (Session={1}, CV={2})", name, *_sessionValue, value);
    _hbrlAttributionService->SendAttributionEvent(AttributionManager::GetAttributionEventName(event, *_sessionValue),
                                                  {});
}

void AttributionService::SendRevenueEvent(Engine::Decimal price) {
    SendEvent(AttributionManager::GetEligibleRevenueEvent(price));
}

}  // namespace ZazaVediv::Framework
