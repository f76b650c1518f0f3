#pragma once

#include "Engine/Core/Error.h"

namespace ZazaVediv::Plonko {

// What the end of a stage leads to. The battle decides that a stage is over and hands on here; from then on the turn
// stands still until the battle is taken down.
class StageFlow {
  public:
    virtual ~StageFlow() = default;

    virtual void GameOver() = 0;
    virtual void CompleteStage() = 0;
    virtual void FailTutorialLevel() = 0;

    static StageFlow& Instance() { return Engine::Need(_current, "what follows a stage"); }
    // It must outlive its use.
    static void Use(StageFlow* flow) { _current = flow; }

  private:
    static inline StageFlow* _current = nullptr;
};

}  // namespace ZazaVediv::Plonko
