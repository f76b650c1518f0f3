#pragma once

#include <vector>

#include "Tools/MakeSounds/Recipe.h"

// The sound of a line whose kind is a wave, for a note of that pitch and length.
std::vector<float> RenderWave(const Line& line, float pitch, float seconds);
bool IsWave(const std::string& name);
