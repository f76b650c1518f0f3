#pragma once

#include <optional>

namespace ZazaVediv::Plonko {

enum class GameStatus;

// Stops the game's time while a screen is open over it. The battle, where there is one, goes on in the same turn
// afterwards; the end of a stage is not held up.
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
