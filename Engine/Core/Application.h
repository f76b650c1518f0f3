#pragma once

#include <functional>

#include "Engine/Core/Event.h"

namespace Engine {

// Runs the action at the beginning of the next frame. Actions run first in, first out; what is added meanwhile waits
// one frame more. Whatever answers from outside the program answers through this, never inside the call that asked.
void NextFrame(std::function<void()> action);

// The life of the program as a whole.
class Application {
  public:
    // True when the program goes to the background, false when it comes back. No frame runs in between.
    static Event<bool> OnPause;
    // Whether the window has the keyboard.
    static Event<bool> OnFocus;
    static Event<> OnQuit;
    // The last thing in a frame, and after a pause or quit notice: what has to outlive the program goes to the disk
    // now. The preferences do so before all others.
    static Event<> OnWriteFiles;
    // What a full disk has refused is tried again at that: every two seconds, and when the program goes to the
    // background or ends.
    static bool IsTimeToRetryWriting();

    static bool IsPaused();

    // Ends the program after this frame. Only OnQuit follows.
    static void Quit();
    // Sends the program to the background, as the player could.
    static void Minimise();
    static bool IsQuitting();
};

}  // namespace Engine
