#pragma once

#include "Engine/Scene/Component.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

// Connects the framework to the engine. Every frame it runs the work queued for the main thread and then one pass of
// the frame tasks, before anything of the game; and it passes on pause, focus and quit.
class EnginePlatformBroadcaster : public Engine::Component, Logs<EnginePlatformBroadcaster> {
  public:
    // Makes the only instance, on an object that survives scene changes. The calling thread becomes the main thread.
    static void Initialize();

  protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;
    void OnQuit() override;
    Rank FrameRank() const override { return Rank::Framework; }
};

}  // namespace ZazaVediv::Framework
