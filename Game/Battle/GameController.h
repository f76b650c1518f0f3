#pragma once

#include <memory>

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Systems;
}

namespace ZazaVediv::Plonko {

class TutorialController;

// Hosts the battle of one stage. A new object with this script starts the player's next stage; destroying it ends the
// battle and leaves nothing of it behind.
class GameController : public Engine::Component {
  public:
    GameController();
    ~GameController() override;

    // The steps of a new battle are ready.
    static inline Engine::Event<> OnSystemsCreated;
    // Of the stage being played; nullptr outside of one.
    static std::unique_ptr<TutorialController> tutorialController;

  protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { _pausing.Leave(); }
    void OnDestroy() override;
    Rank FrameRank() const override { return Rank::Battle; }

  private:
    std::unique_ptr<Engine::Systems> _systems;
    Engine::Connection _pausing;
};

}  // namespace ZazaVediv::Plonko
