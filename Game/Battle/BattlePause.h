#pragma once

#include <optional>

namespace ZazaVediv::Plonko {

enum class GameStatus;

// Lets the battle stand still while a screen is open over it, and go on in the same turn. Without a battle, or when it
// stands still already, nothing happens; nor does it hold up the end of a stage.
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
