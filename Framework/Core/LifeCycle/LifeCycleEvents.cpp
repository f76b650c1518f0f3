/*
 * Turns a notice into its plain event, followed by the state event where there is one. Resume, for
 * example, raises OnResume and then OnPauseStateChanged with false; Quit has no state and raises
 * OnQuit alone.
 */
#include "Framework/Core/LifeCycle/LifeCycleEvents.h"

namespace ZazaVediv::Framework {

void LifeCycleEvents::Raise(LifeCycleNotice notice) const {
    const auto raise = [](const Engine::Event<>& event, const Engine::Event<bool>& stateChanged, bool state) {
        event.Raise();
        stateChanged.Raise(state);
    };
    switch (notice) {
        case LifeCycleNotice::Pause: return raise(OnPause, OnPauseStateChanged, true);
        case LifeCycleNotice::Resume: return raise(OnResume, OnPauseStateChanged, false);
        case LifeCycleNotice::GainFocus: return raise(OnGainFocus, OnFocusStateChanged, true);
        case LifeCycleNotice::LooseFocus: return raise(OnLooseFocus, OnFocusStateChanged, false);
        case LifeCycleNotice::Quit: return OnQuit.Raise();
    }
}

}  // namespace ZazaVediv::Framework
