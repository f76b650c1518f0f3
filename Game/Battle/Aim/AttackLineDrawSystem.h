#pragma once

#include <optional>
#include <vector>

#include "Engine/Input/Finger.h"
#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// The player aims: a line runs from the commander's figure towards the finger, up to the first thing that a ball would
// touch. Lifting the finger over the board launches the volley that way. A finger pressed before the player's turn aims
// as soon as the turn comes; one pressed for something else, as to speed up the volley or at a button above the board
// that it missed, has to move first.
class AttackLineDrawSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities touches) override;

  private:
    enum class Gesture { None, MayAim, Aims };

    void Press(const Engine::Finger& finger);
    bool IsAiming(const Engine::Finger& finger);
    void Aim(const Engine::Finger& finger, bool inside);
    void Release(const Engine::Finger& finger, bool inside);
    void ToggleAttackLines(bool value);
    // The line follows the mean of the last few places, so that it doesn't tremble.
    void RecordScreenPosition(const Engine::Finger& finger);
    Engine::Vec2 GetScreenPosition() const;
    void Draw();
    void DrawLines(Engine::Vec3 start, Engine::Vec3 direction);

    std::vector<Engine::Vec2> _screenPositions;
    Gesture _gesture = Gesture::None;
    std::optional<Engine::Vec2> _restingPlace;  // of a finger that may aim, when the player's turn came
};

}  // namespace ZazaVediv::Plonko
