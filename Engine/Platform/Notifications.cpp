/*
 * Keeps the scheduled messages in a list in memory, which RunFrame() works through. It first lets
 * the server's callbacks run, then shows at most one due message through NotificationServer, and
 * then moves on or drops every due one, shown or not. Answers about permission pass through
 * NextFrame(), so they come after the call has returned.
 */
#include "Engine/Platform/Notifications.h"

#include <algorithm>

#include "Engine/Core/Application.h"
#include "Engine/Core/NotedTime.h"
#include "Engine/Platform/NotificationServer.h"

namespace Engine {
namespace {

std::vector<Notifications::Waiting> waiting;

// Messages that were scheduled while the clock was ahead would come too late: they count from now.
void MendDueTimes() {
    for (Notifications::Waiting& each : waiting) {
        // `due` was set by either the delay or the repetition, and the longer one gives a start no
        // later than the true one. With a delay of 10 minutes and a repetition of 60, a message
        // scheduled at 12:00 is due at 12:10 and counts from 11:10.
        const TimeSpan delay = std::max(each.delay, each.notification.repetition);
        DateTime since = each.due - delay;
        if (MendIfAhead(since)) each.due = since + delay;
    }
}

}  // namespace

void Notifications::Schedule(Notification notification, TimeSpan delay) {
    Cancel(notification.id);
    waiting.push_back({std::move(notification), DateTime::UtcNow() + delay, delay});
}

void Notifications::Cancel(int id) {
    std::erase_if(waiting, [&](const Waiting& each) { return each.notification.id == id; });
}

void Notifications::CancelAll() { waiting.clear(); }

void Notifications::ClearAll() {
    CancelAll();
    NotificationServer::TakeBackAll();
}

void Notifications::AskForPermission(std::function<void(Permission)> onAnswer) {
    if (permission) return NextFrame([onAnswer = std::move(onAnswer)] { onAnswer(permission()); });
    NotificationServer::AskWhetherThere([onAnswer = std::move(onAnswer)](bool isThere) {
        NextFrame([=] { onAnswer(isThere ? Permission::Granted : Permission::Denied); });
    });
}

const std::vector<Notifications::Waiting>& Notifications::All() { return waiting; }

void Notifications::RunFrame(bool isLookedAt) {
    MendDueTimes();
    NotificationServer::RunFrame();
    if (isLookedAt) NotificationServer::TakeBackAll();
    if (waiting.empty()) return;
    const DateTime now = DateTime::UtcNow();
    // After the machine has slept, several can be due at once.
    const Waiting* latest = nullptr;
    for (const Waiting& each : waiting) {
        if (each.due <= now && (!latest || each.due > latest->due)) latest = &each;
    }
    if (latest && !isLookedAt && areWanted) NotificationServer::Show(latest->notification);
    for (Waiting& each : waiting) {
        if (each.due > now) continue;
        const TimeSpan repetition = each.notification.repetition;
        // Counts from now, so missed rounds are not made up for: an hourly message due at 10:00
        // and found at 13:20 comes next at 14:20.
        if (repetition > TimeSpan()) each.due = now + repetition;
    }
    std::erase_if(waiting, [&](const Waiting& each) { return each.due <= now; });
}

void Notifications::Reset() {
    waiting.clear();
    areWanted = true;
    NotificationServer::Disconnect();
}

}  // namespace Engine
