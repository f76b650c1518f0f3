#pragma once

#include <functional>
#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Core/AnyValue.h"

namespace ZazaVediv::Framework {

// What an event carries. All its listeners see the same payload and may change it for those after them.
using EventPayload = Engine::OrderedMap<AnyValue>;
using EventDispatchAction = std::function<void(const std::string& eventType, EventPayload& payload)>;

// Events that are known by a name only, so that neither side needs to know the other.
class EventDispatcher {
  public:
    // The result identifies the registration. It is empty, and nothing is registered, without a name or a callback.
    static std::string AddEventListener(const std::string& eventType, EventDispatchAction dispatchCallback,
                                        bool dispatchOnce = false);
    static void RemoveEventListener(const std::string& eventType, const std::string& listenerRef);
    // Calls the newest listener first. One that is removed meanwhile is left out, one that is added waits for the next
    // event. An exception ends the round.
    static void DispatchEvent(const std::string& eventType, EventPayload payload);
    static int EventListenerCountByType(const std::string& eventType);
    static void Reset();
};

}  // namespace ZazaVediv::Framework
