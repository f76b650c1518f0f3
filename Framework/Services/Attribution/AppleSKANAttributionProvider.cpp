/*
 * Maps event keys to numbers and hands a number to the bridge only when it is higher than the
 * last, within a limited window. The constructor fills the map, Start loads the stored record and
 * opens the window with the install event, and later events pass the checks in
 * SendAttributionProviderEvent before UpdateConversionValue saves and reports them. Start has to
 * come first, because until then _data holds only its defaults and not what earlier runs stored.
 */
#include "Framework/Services/Attribution/AppleSKANAttributionProvider.h"

#include "Engine/Core/NotedTime.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kAttributionSection = "ctx/core-attribution";
constexpr const char* kSkanKey = "hbrl-skan-attr-data";
// AttributionManager uses the same text as the name of conversion value 0; the two must stay equal
// for that name to be found in the map.
constexpr const char* kFirstInstall = "f6e0c134-47f3-4b02-b86b-2070fbb126f3";
constexpr int kDay = 86400;

void ReportStep(const EventData& step) {
    // Without an analytics service the report is dropped and attribution goes on.
    if (!ServiceLocator::Instance().HasService<IAnalyticsService>()) return;
    ServiceLocator::Instance().GetService<IAnalyticsService>().TrackEvent("attr_skan", step);
}

}  // namespace

AppleSKANAttributionProvider::AppleSKANAttributionProvider(SkanBridge bridge, IPersistencyService& persistency)
    : _bridge(std::move(bridge)),
      _persistency(persistency),
      _windowTimeLimit(
          Context::GetInstance().Read<int>(kAttributionSection, "skan-attr-window-time-limit").value_or(kDay)) {
    const AnyValue& events = Context::GetInstance().GetData(kAttributionSection, "skan-custom-event-map");
    if (const auto* map = events.As<Engine::OrderedMap<int>>()) {
        for (const auto& [key, value] : *map) RegisterAttributionProviderEvent(key, value);
    }
    // Comes after the context's map and does not replace a known key, so a value given there for
    // the install wins over this 0.
    RegisterAttributionProviderEvent(kFirstInstall, 0);
}

void AppleSKANAttributionProvider::Start(HBRLAttributionSystemVersion version) {
    _isEnabled = version == HBRLAttributionSystemVersion::Version2;
    Log().Info("Attribution system is persisted as Version {0}, so AppleSKANAttributionProvider is {1}...",
               _isEnabled ? 2 : 1, _isEnabled ? "enabled" : "disabled");
    _data = StoredRecord::Load<Data>(_persistency, kSkanKey);
    if (Engine::MendIfAhead(_data.startTimestamp)) Persist();
    // IsWindowCompleted may also change and save the status. It comes second, so a disabled or
    // unsupported provider leaves the record alone.
    if (!IsUsable() || IsWindowCompleted()) return Log().Debug("There is no number to tell any more.");

    ReportStep({{"method", "method_init"},
                {"cv", std::to_string(_data.currentConversionValue)},
                {"attr_win_left", std::to_string(WindowLeft())},
                {"attr_win_started", std::to_string(_data.startTimestamp)},
                {"est_attr_time", std::to_string(_data.estimatedAttributionTimestamp)}});
    if (_data.isStarted) return;
    // Set before sending because UpdateConversionValue saves the record along the way. The
    // install's 0 counts as a rise over the initial -1. isStarted is known only afterwards and
    // needs the second save; if sending fails, it stays false and the next start tries again.
    _data.startTimestamp = Engine::DateTime::UtcNow().UnixSeconds();
    _data.isStarted = SendAttributionProviderEvent(kFirstInstall);
    if (_data.isStarted) Persist();
}

void AppleSKANAttributionProvider::RegisterAttributionProviderEvent(const std::string& eventKey, int eventValue) {
    if (!eventKey.empty()) _eventMap.try_emplace(eventKey, eventValue);
}

bool AppleSKANAttributionProvider::SendAttributionProviderEvent(const std::string& eventKey) {
    // An unknown key and a negative number are both refused without a report, so a negative number
    // in the map switches an event off.
    const auto event = _eventMap.find(eventKey);
    return event != _eventMap.end() && event->second >= 0 && IsUsable() && !IsWindowCompleted() &&
           UpdateConversionValue(event->second);
}

bool AppleSKANAttributionProvider::IsWindowCompleted() {
    // A window that was not started is not completed, or the install event could not open it. With
    // exactly 0 seconds left it is still open.
    if (!_data.isStarted || WindowLeft() >= 0) return false;
    // An estimate above 0 means that some number was passed on; without one the status stays as it
    // is.
    if (_data.attributionStatus == Status::NotAttributed && _data.estimatedAttributionTimestamp > 0) {
        _data.attributionStatus = Status::Attributed;
        Persist();
    }
    return true;
}

int64_t AppleSKANAttributionProvider::WindowLeft() const {
    // Before the start the whole window is left. Started at 1000 with a limit of 86400, it gives
    // -100 at 87500, which counts as over.
    return _data.startTimestamp < 0
               ? _windowTimeLimit
               : _data.startTimestamp + _windowTimeLimit - Engine::DateTime::UtcNow().UnixSeconds();
}

bool AppleSKANAttributionProvider::UpdateConversionValue(int value) {
    const int before = _data.currentConversionValue;
    ReportStep({{"method", "method_updatecv"},
                {"status", "attempt"},
                {"crr_cv", std::to_string(before)},
                {"new_cv", std::to_string(value)}});
    // An equal number is no rise: a 5 after a 5 is refused and reported as "cv_lower".
    const bool isHigher = value > before;
    if (isHigher) {
        _bridge.updateConversionValue(value);
        _data.currentConversionValue = value;
        // Each rise moves the estimate to a full day from now, whatever the window limit is.
        _data.estimatedAttributionTimestamp = Engine::DateTime::UtcNow().UnixSeconds() + kDay;
        Persist();
    }
    EventData result = {{"method", "method_updatecv"}, {"status", isHigher ? "success" : "fail"}};
    if (!isHigher) result.emplace_back("reason", "cv_lower");
    result.insert(result.end(), {{"cv", std::to_string(_data.currentConversionValue)},
                                 {"attr_win_left", std::to_string(WindowLeft())},
                                 {"est_attr_time", std::to_string(_data.estimatedAttributionTimestamp)}});
    ReportStep(result);
    return isHigher;
}

void AppleSKANAttributionProvider::Persist() const { _persistency.SetString(kSkanKey, Engine::ToJson(_data), true); }

}  // namespace ZazaVediv::Framework
