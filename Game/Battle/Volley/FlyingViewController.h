#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Game/Battle/Views/ViewController.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {

// The flight that balls and heroes have in common. They come from below the board, unseen and passing through
// everything; once between the side walls they turn solid, a little higher they are in play, and coming back down they
// have ended.
class FlyingViewController : public ViewController {
  public:
    Engine::Ref<Engine::SceneObject> visualGO;

    FIELDS(FlyingViewController, visualGO)

    void Show() override;
    void Reset() override;

  protected:
    void OnFrame() override;

    // Whether it bounces off enemies and walls; else it stays a trigger all the way.
    virtual bool IsSolid() const { return true; }
    virtual void EnterPlay() = 0;
    virtual void ComeBack() {}

  private:
    bool _isActiveInGame = false;
};

}  // namespace ZazaVediv::Plonko
