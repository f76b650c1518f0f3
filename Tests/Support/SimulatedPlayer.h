#pragma once

#include <string_view>

#include "Engine/Core/Geometry.h"

namespace Engine {
class Random;
}

class HeadlessBattle;

// One who plays battles that nobody watches. How well he plays is how he aims:
//   aim-random   anywhere
//   aim-lowest   at the enemy that is next to the wall
//   aim-human    where the first leg and one bounce hit most, up to 4 degrees beside it
//   aim-best     where six bounces hit most, those near the wall counted twice
class SimulatedPlayer {
  public:
    // Throws for a name that is not in the list above.
    explicit SimulatedPlayer(std::string_view policy);

    // Lets some frames pass in which he does what there is to do: he aims when he may, and calls the volley back when
    // the game offers it.
    void Act(HeadlessBattle& battle, Engine::Random& random) const;

  private:
    // A direction of length 1.
    using Aim = Engine::Vec2 (*)(const HeadlessBattle& battle, Engine::Random& random);
    Aim _aim;
};
