#pragma once

#include "Tools/MakeSounds/Sound.h"

// How loud people find it, in the broadcasters' measure (LUFS): the mean of its passages of 0.4 s, without those that
// are so many dB below the loudest.
float Loudness(const Sound& sound, float range);
