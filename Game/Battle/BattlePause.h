#pragma once

#include <optional>

namespace ZazaVediv::Plonko {

enum class GameStatus;

// Stops the game's time while a screen is open over it. A battle is paused in its present turn and goes on with it
// afterwards, unless its stage is over already.
class BattlePause {
  public:
    void Begin();
    void End();
    // Whether any screen lets the battle stand still.
    static bool IsOn();

  private:
    std::optional<GameStatus> _previousGameStatus;
};

}  // namespace ZazaVediv::Plonko
