#pragma once

#include "Engine/Core/Event.h"

namespace ZazaVediv::Framework {

enum class LifeCycleNotice { Pause, Resume, GainFocus, LooseFocus, Quit };

// What a listener can hear of the program's life: each notice by itself, and pause and focus once more with their new
// state.
struct LifeCycleEvents {
    Engine::Event<> OnPause, OnResume, OnGainFocus, OnLooseFocus, OnQuit;
    Engine::Event<bool> OnPauseStateChanged;  // true when paused
    Engine::Event<bool> OnFocusStateChanged;  // true when focused

    void Raise(LifeCycleNotice notice) const;
};

}  // namespace ZazaVediv::Framework
