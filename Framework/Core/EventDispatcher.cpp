/*
 * Keeps a list of listeners for each event name and calls them with a shared payload. Listeners
 * are held by shared pointers, so that a round under way and the map see the same objects. The map
 * has no lock, so calls must not overlap on different threads.
 */
#include "Framework/Core/EventDispatcher.h"

#include <map>
#include <memory>
#include <ranges>
#include <vector>

#include "Engine/Core/Guid.h"

namespace ZazaVediv::Framework {
namespace {

struct EventListenerData {
    EventDispatchAction dispatchCallback;
    std::string listenerRef;
    bool dispatchOnce;
    bool removed = false;
};
using Listeners = std::vector<std::shared_ptr<EventListenerData>>;
std::map<std::string, Listeners> eventBinderMap;

}  // namespace

std::string EventDispatcher::AddEventListener(const std::string& eventType, EventDispatchAction dispatchCallback,
                                              bool dispatchOnce) {
    if (eventType.empty() || !dispatchCallback) return {};
    const std::string listenerRef = Engine::NewGuid();
    eventBinderMap[eventType].push_back(
        std::make_shared<EventListenerData>(EventListenerData{std::move(dispatchCallback), listenerRef, dispatchOnce}));
    return listenerRef;
}

void EventDispatcher::RemoveEventListener(const std::string& eventType, const std::string& listenerRef) {
    const auto found = eventBinderMap.find(eventType);
    if (found == eventBinderMap.end()) return;
    // Marked before it is erased: a round under way works on its own copy of the list and learns
    // of the removal only by this mark.
    for (const auto& listener : found->second) listener->removed |= listener->listenerRef == listenerRef;
    std::erase_if(found->second, [](const auto& listener) { return listener->removed; });
}

void EventDispatcher::DispatchEvent(const std::string& eventType, EventPayload payload) {
    const auto found = eventBinderMap.find(eventType);
    if (found == eventBinderMap.end()) return;
    // A copy, because a callback may add or remove listeners and so change the vector in the map.
    // It also keeps a listener alive that removes itself while its callback runs.
    const Listeners listeners = found->second;
    for (const auto& listener : listeners | std::views::reverse) {
        if (listener->removed) continue;
        listener->dispatchCallback(eventType, payload);
        if (listener->dispatchOnce) RemoveEventListener(eventType, listener->listenerRef);
    }
}

int EventDispatcher::EventListenerCountByType(const std::string& eventType) {
    const auto found = eventBinderMap.find(eventType);
    // A name whose listeners have all been removed keeps an empty list and counts 0, like an
    // unknown one.
    return found == eventBinderMap.end() ? 0 : static_cast<int>(found->second.size());
}

void EventDispatcher::Reset() { eventBinderMap.clear(); }

}  // namespace ZazaVediv::Framework
