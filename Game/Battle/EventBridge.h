#pragma once

#include "Engine/Core/EnumNames.h"
#include "Framework/Core/EventDispatcher.h"

namespace ZazaVediv::Plonko {

enum class GameEvent { GAME_STATUS_CHANGED, FIRST_UNIT_RETURNED, END, LIVE_EVENT_STARTED, LIVE_EVENT_ENDED };
// The heroes of the next volley are drawn; "entity" carries the one.
enum class HeroEvent { AddedFrontline, AddedBackside };

}  // namespace ZazaVediv::Plonko

namespace ZazaVediv::Framework::Bridge {

enum class GameEvent {
    GameLost,
    GameStarted,
    ScoreUpdate,
    DisableUI,
    RemoveAd,
    HideGameOverPanel,
    GoHomeFromGameOverPanel
};

// The game's events by their names, over the framework's dispatcher.
class EventBridge {
  public:
    template <class Event>
    static void PublishEvent(Event event, EventPayload payload) {
        EventDispatcher::DispatchEvent(Engine::EnumName(event), std::move(payload));
    }
    // The result is what RemoveListener asks for.
    template <class Event>
    static std::string AddListener(Event event, EventDispatchAction listener) {
        return EventDispatcher::AddEventListener(Engine::EnumName(event), std::move(listener));
    }
    template <class Event>
    static void RemoveListener(Event event, const std::string& listener) {
        EventDispatcher::RemoveEventListener(Engine::EnumName(event), listener);
    }
};

}  // namespace ZazaVediv::Framework::Bridge
