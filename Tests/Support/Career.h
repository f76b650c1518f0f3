#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Fields.h"
#include "Tests/Support/SimulatedPlayer.h"

class HeadlessBattle;

// What a battle came to; several may be summed up.
struct Outcome {
    int wins = 0, frames = 0;
    FIELDS(Outcome, wins, frames)
};

// Plays the player's stage to its end.
Outcome PlayStage(HeadlessBattle& battle, const SimulatedPlayer& player, int seed);

// What a player has, and all that went into it.
struct Progress {
    int stage = 0, level = 0, balls = 0, front = 0, back = 0, wall = 0, well = 0;
    int tries = 0, gold = 0, upgrades = 0, heroUpgrades = 0, visits = 0, shoppings = 0;

    FIELDS(Progress, stage, level, balls, front, back, wall, well, tries, gold, upgrades, heroUpgrades, visits,
           shoppings)

    // Notes what the player has now.
    void Look();
};

// Somebody who begins at stage 1, and after each try spends all gold on whatever is cheapest.
class Career {
  public:
    Career(HeadlessBattle& battle, const std::string& policy);

    // Tries the player's stage once and visits the village. The same seed leads to the same course.
    void TryStage(int seed);

    Progress progress;

  private:
    void OpenChests(bool isWon);
    void Spend();

    HeadlessBattle& _battle;
    SimulatedPlayer _player;
};
