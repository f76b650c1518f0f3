#pragma once

#include "Engine/Core/Event.h"

namespace ZazaVediv::Framework {

enum class LifeCycleNotice { Pause, Resume, GainFocus, LooseFocus, Quit };

// One event for each notice, and two more that carry the new state of pause and focus.
struct LifeCycleEvents {
    Engine::Event<> OnPause, OnResume, OnGainFocus, OnLooseFocus, OnQuit;
    Engine::Event<bool> OnPauseStateChanged;  // true when paused
    Engine::Event<bool> OnFocusStateChanged;  // true when focused

    void Raise(LifeCycleNotice notice) const;
};

}  // namespace ZazaVediv::Framework
