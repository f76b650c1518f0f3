#pragma once

#include "Engine/Core/Callback.h"

namespace ZazaVediv::Plonko {

// Checks the game's tables, opens the player's files and the first scene. The screen has to be open. A table that
// breaks a rule throws a ContentError.
void StartGame();

// What main does, with its arguments and its result. `openMore` is called once the first scene is open.
int RunProgram(int argc, char** argv, const Engine::Callback<void()>& openMore = nullptr);

}  // namespace ZazaVediv::Plonko
