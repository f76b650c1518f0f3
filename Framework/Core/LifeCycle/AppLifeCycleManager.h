#pragma once

#include "Framework/Core/LifeCycle/LifeCycleEvents.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

class SortedEventSubscriber;

// Tells listeners that the program is paused, resumed, focused, unfocused or about to end. A listener that needs a
// place in the order registers a subscriber instead of joining an event. After an exception in an event's handler
// nobody else hears of the notice; one in a subscriber does not affect the others.
class AppLifeCycleManager : Logs<AppLifeCycleManager> {
  private:
    static inline LifeCycleEvents _events;

  public:
    static inline Engine::Event<>& OnPause = _events.OnPause;
    static inline Engine::Event<>& OnResume = _events.OnResume;
    static inline Engine::Event<>& OnGainFocus = _events.OnGainFocus;
    static inline Engine::Event<>& OnLooseFocus = _events.OnLooseFocus;
    static inline Engine::Event<>& OnQuit = _events.OnQuit;
    static inline Engine::Event<bool>& OnPauseStateChanged = _events.OnPauseStateChanged;
    static inline Engine::Event<bool>& OnFocusStateChanged = _events.OnFocusStateChanged;

    // A subscriber counts from the next notice on, until it is unregistered or gone.
    static void RegisterSortedEventSubscriber(SortedEventSubscriber& subscriber);
    static void UnregisterSortedEventSubscriber(SortedEventSubscriber& subscriber);

    // Pause and quit reach the events first and the subscribers last, the others the other way round.
    static void Broadcast(LifeCycleNotice notice);
};

}  // namespace ZazaVediv::Framework
