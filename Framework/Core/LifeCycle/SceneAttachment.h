#pragma once

#include <functional>

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

// Runs routines for code that has no scene object of its own, on one object that survives scene changes. It is made at
// first use, and again if somebody destroys it; its routines and listeners are lost then.
class SceneAttachment : public Engine::Component, Logs<SceneAttachment> {
  public:
    static Engine::RoutineHandle AttachCoroutine(Engine::Routine routine);
    static void KillAllCoroutines();

    // Called with true on pause and with false on resume.
    static Engine::Connection AddPauseListener(Engine::Owner owner, std::function<void(bool paused)> listener);
    // Called every frame.
    static Engine::Connection AddUpdateListener(Engine::Owner owner, std::function<void()> listener);

  protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override { _updateListeners.Raise(); }

  private:
    static SceneAttachment& Instance();

    Engine::Event<bool> _pauseListeners;
    Engine::Event<> _updateListeners;
    Engine::Connection _pauseRelay;
};

}  // namespace ZazaVediv::Framework
