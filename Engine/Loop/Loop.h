#pragma once

namespace Engine {

// The heart of the program: what happens in a frame, and in which order.
class Loop {
  public:
    // One frame of 1/60 s. While the program is in the background only requests to servers go on, whose answers
    // wait for the next frame, and the saving of files. Drawing may be left out when the machine is behind.
    static void RunFrame(bool draw = true);

    // What the window, or a script in its place, reports. Each tells scene and application at once.
    static void Pause(bool paused);
    static void Focus(bool focused);
    // The player closed the window: focus goes, then pause, then quit.
    static void Close();
    // Only the quit notice, as when the program ends itself.
    static void NotifyQuit();

    // Forgets everything that runs, without a word to it. Tests begin with this.
    static void Reset();

  private:
    static void BeginOrEndInterlude();
    static void ResetTurn();
    static void RunRequests();
};

}  // namespace Engine
