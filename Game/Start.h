#pragma once

#include <functional>

namespace ZazaVediv::Plonko {

// Checks the game's tables, takes up what the player kept and opens the scene. The screen has to be open. A table that
// breaks a rule throws a ContentError.
void StartGame();

// The whole program, from its window to its end: what main is given and returns. More may be opened over the first
// scene.
int RunProgram(int argc, char** argv, const std::function<void()>& openMore = nullptr);

}  // namespace ZazaVediv::Plonko
