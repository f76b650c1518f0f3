#pragma once

#include <string>

#include "Tools/MakeSounds/Recipe.h"
#include "Tools/MakeSounds/Sound.h"

// The sound of a line whose kind is a wave, for a note of that pitch and length.
Sound RenderWave(const Line& line, float pitch, float seconds);
bool IsWave(const std::string& name);
