#pragma once

#include "Tools/MakeSounds/Sound.h"

// The perceived loudness in LUFS: the mean over passages of 0.4 s, without those that are more than `range` dB below
// the loudest.
float Loudness(const Sound& sound, float range);
