#pragma once

// Gives the player the army, the buildings and the heroes that somebody has who reaches that stage, and puts him there.
void GivePresetArmy(int stage);
