#pragma once

#include <functional>

#include "Engine/Core/Event.h"

namespace Engine {

// Runs the action at the beginning of the next frame. Actions run first in, first out; what is added meanwhile waits
// one frame more. Callbacks with answers from outside the program come this way, never inside the call that asked.
void NextFrame(std::function<void()> action);

// The life of the program as a whole.
class Application {
  public:
    // True when the program goes to the background, false when it comes back. No frame runs in between.
    static Event<bool> OnPause;
    // Whether the window has the keyboard.
    static Event<bool> OnFocus;
    static Event<> OnQuit;
    // Raised in every frame, also in the background, and after OnPause and OnQuit: time to write files that have
    // changed, before the player sees what a frame has brought. The preferences are written first.
    static Event<> OnWriteFiles;
    // Whether this OnWriteFiles should retry writes that have failed, and look for what other programs have written:
    // every two seconds, each time in the background, and when the program ends.
    static bool IsTimeToRetryWriting();

    static bool IsPaused();

    // Ends the program after this frame. Only OnQuit follows.
    static void Quit();
    // Sends the program to the background, as the player could.
    static void Minimise();
    static bool IsQuitting();
};

}  // namespace Engine
