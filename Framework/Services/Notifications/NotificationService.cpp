/*
 * Holds notification definitions by id and turns one into a platform notification whenever Notify
 * is called for it. Start has to run first and find the configuration section; until then the
 * other methods log a warning and do nothing or give an empty answer. Definitions and scheduled
 * notifications live apart: Add and Remove touch only the map here, Cancel and ClearAll only the
 * platform.
 */
#include "Framework/Services/Notifications/NotificationService.h"

#include <vector>

#include "Engine/Core/Text.h"
#include "Engine/Platform/Notifications.h"
#include "Framework/Core/Context.h"

namespace ZazaVediv::Framework {
namespace {

using Engine::Notifications;
using Engine::TimeSpan;

constexpr const char* kContext = "ctx/notification";

// Month and year are fixed spans, not calendar ones: twelve monthly repetitions cover 360 days,
// not a year.
TimeSpan LengthOf(NotificationInterval interval) {
    switch (interval) {
        case NotificationInterval::Minute: return TimeSpan::Minutes(1);
        case NotificationInterval::Hour: return TimeSpan::Hours(1);
        case NotificationInterval::Day: return TimeSpan::Days(1);
        case NotificationInterval::Month: return TimeSpan::Days(30);
        case NotificationInterval::Year: return TimeSpan::Days(365);
    }
    // Reached only by a number cast to the enum that names none of its values. The empty span is
    // also what Notify passes for a notification that does not repeat.
    return {};
}

}  // namespace

void NotificationService::Start() {
    const Context& context = Context::GetInstance();
    if (!context.HasContext(kContext)) {
        return Log().Fatal("Context does not have {0}. So we won't be able to use NotificationService.", kContext);
    }
    // Has to come before the loop below, because Add drops everything while the service is not
    // ready.
    _isReady = true;
    _defaultOptions = context.Read<NotificationOptions>(kContext, "NotificationOptions").value_or(_defaultOptions);
    const auto notifications = context.Read<std::vector<NotificationData>>(kContext, "Notifications");
    // An id that is listed twice makes Add throw out of Start: the entries before it are stored,
    // those after it are not.
    for (const NotificationData& data : notifications.value_or(std::vector<NotificationData>())) Add(data);
}

bool NotificationService::IsReady() const {
    if (!_isReady) Log().Warn("NotificationService is not ready. Please check your configuration.");
    return _isReady;
}

void NotificationService::SetDefaultOptions(NotificationOptions options) {
    if (IsReady()) _defaultOptions = std::move(options);
}

// Empty means that the service is not ready, not that no defaults were set.
std::optional<NotificationOptions> NotificationService::GetDefaultOptions() const {
    return IsReady() ? std::optional(_defaultOptions) : std::nullopt;
}

void NotificationService::Add(NotificationData data) {
    if (!IsReady()) return;
    // Copied first, because data may already be moved from when the message below needs the id.
    const int id = data.id;
    // When the id is taken, emplace leaves the older definition as it was.
    if (_notifications.emplace(id, std::move(data)).second) return;
    throw Engine::InvalidArgument("Notification Id is exists with given id: " + std::to_string(id));
}

// Forgets the definition only. What Notify has already scheduled stays with the platform until
// Cancel.
void NotificationService::Remove(int id) {
    if (IsReady()) _notifications.erase(id);
}

void NotificationService::RemoveAll() {
    if (IsReady()) _notifications.clear();
}

void NotificationService::Notify(int id, const std::optional<NotificationOptions>& options) {
    if (!IsReady()) return;
    const auto found = _notifications.find(id);
    if (found == _notifications.end()) {
        throw Engine::InvalidArgument("Notification Id is NOT added with given id: " + std::to_string(id));
    }
    const NotificationData& data = found->second;
    // The three sets are not merged; the first one present is used whole. Options passed with only
    // a sound therefore also drop the icons and parameters of the definition.
    const NotificationOptions& used = options ? *options : data.options ? *data.options : _defaultOptions;
    std::string body = data.body;
    for (const auto& [name, value] : used.replacementParameters) {
        // Runs once for each name, in the order of the map, on the result of the one before. With
        // "A" giving "{b}" and "B" giving "x", the body "{a}" ends as "x".
        body = Engine::Text::Replace(body, "{" + Engine::Text::Lower(name) + "}", value);
    }
    // The interval counts only when isRepeating is set. The delay becomes a double before the
    // division, so 1500 milliseconds stay 1.5 seconds.
    Notifications::Schedule({.id = id,
                             .title = data.title,
                             .text = body,
                             .icon = used.largeIcon,
                             .repetition = used.isRepeating ? LengthOf(used.interval) : TimeSpan(),
                             .smallIcon = used.smallIcon,
                             .sound = used.sound,
                             .alertsOnce = used.alertOnce},
                            TimeSpan::Seconds(static_cast<double>(data.delay) / 1000));
}

// The id is not looked up in the map, so a notification can still be cancelled after its
// definition was removed.
void NotificationService::Cancel(int id) {
    if (IsReady()) Notifications::Cancel(id);
}

void NotificationService::CancelAll() {
    if (IsReady()) Notifications::CancelAll();
}

void NotificationService::ClearAll() {
    if (IsReady()) Notifications::ClearAll();
}

}  // namespace ZazaVediv::Framework
