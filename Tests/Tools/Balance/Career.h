#pragma once

#include <string>

#include "Engine/Core/DateTime.h"
#include "Engine/Records/Fields.h"
#include "Tests/Support/SimulatedPlayer.h"
#include "Tests/Tools/Balance/Days.h"

namespace ZazaVediv::Plonko {
struct ChestData;
}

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
    int day = 1, tries = 0, wins = 0, defeats = 0, unpaidDefeats = 0;
    int gold = 0, wonGold = 0, upgrades = 0, heroUpgrades = 0, visits = 0, shoppings = 0;

    FIELDS(Progress, stage, level, balls, front, back, wall, well, day, tries, wins, defeats, unpaidDefeats, gold,
           wonGold, upgrades, heroUpgrades, visits, shoppings)

    // Notes what the player has now.
    void Look();
};

// Somebody who begins at stage 1, plays every day, and after each try spends all gold on whatever is cheapest.
class Career {
  public:
    Career(HeadlessBattle& battle, const std::string& policy);

    // Tries the player's stage once and visits the village. The same seed leads to the same course.
    void TryStage(int seed);

    Progress progress;

  private:
    void OpenChests(bool isWon);
    void Open(const ZazaVediv::Plonko::ChestData& chest);
    bool SeeCard();
    void Spend();

    HeadlessBattle& _battle;
    SimulatedPlayer _player;
    Days _days;
    Engine::DateTime _nextCard;
};
