/*
 * Passes each life cycle notice to two audiences, the shared events and the registered
 * subscribers, in an order that a table sets by notice. The subscribers are held by references
 * that turn null when their object goes, so a round first drops those and then works on a sorted
 * copy.
 */
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"

#include <algorithm>
#include <vector>

#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Ref.h"
#include "Framework/Core/LifeCycle/SortedEventSubscriber.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

// By notice: its line in the log, and whether the events come before the subscribers.
constexpr struct {
    const char* line;
    bool eventsFirst;
} kNotices[] = {
    {"Pause Events received. Broadcasting...", true},       {"Resume Events received. Broadcasting...", false},
    {"Resume Gain Focus received. Broadcasting...", false}, {"Resume Loose Focus received. Broadcasting...", false},
    {"Quit Events received. Broadcasting...", true},
};

using Subscribers = std::vector<Engine::Ref<SortedEventSubscriber>>;
Subscribers subscribers;  // in the order registered

void TellSubscribers(LifeCycleNotice notice) {
    std::erase(subscribers, nullptr);
    // Handlers may register or unregister subscribers during the round, which would invalidate a
    // loop over the shared list itself.
    Subscribers round = subscribers;
    // Stable, so equal orders keep the order of registration: 5, 0, 5 runs as 0, first 5, second
    // 5. The projection dereferences each entry, so the nulls must be gone before.
    std::ranges::stable_sort(round, {}, [](const auto& subscriber) { return subscriber->Order(); });
    for (const auto& subscriber : round) {
        // A handler earlier in this round may have destroyed this subscriber.
        if (!subscriber) continue;
        try {
            subscriber->Raise(notice);
        } catch (const std::exception& exception) {
            Logger::Of<AppLifeCycleManager>().Error("Callback throws an exception during the execution", exception);
        }
    }
}

}  // namespace

void AppLifeCycleManager::RegisterSortedEventSubscriber(SortedEventSubscriber& subscriber) {
    Log().Debug("Registering a new sorted event subscriber: " + subscriber.Name());
    // Registering twice has no effect, so nobody hears a notice twice.
    if (std::ranges::find(subscribers, &subscriber) == subscribers.end()) subscribers.emplace_back(subscriber);
}

void AppLifeCycleManager::UnregisterSortedEventSubscriber(SortedEventSubscriber& subscriber) {
    Log().Debug("Unregistering sorted event subscriber: " + subscriber.Name());
    std::erase(subscribers, &subscriber);
}

void AppLifeCycleManager::Broadcast(LifeCycleNotice notice) {
    const auto& [line, eventsFirst] = Engine::RowOf(kNotices, notice);
    Log().Debug(line);
    if (eventsFirst) _events.Raise(notice);
    TellSubscribers(notice);
    if (!eventsFirst) _events.Raise(notice);
}

}  // namespace ZazaVediv::Framework
