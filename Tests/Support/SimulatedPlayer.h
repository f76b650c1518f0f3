#pragma once

#include <functional>
#include <string_view>

#include "Engine/Core/Geometry.h"

namespace Engine {
class Random;
}

class HeadlessBattle;

// One who plays battles that nobody watches. How well he plays is how he aims:
//   aim-best     foresees the whole volley
//   aim-human    has learnt the game: sees where the first ball goes for two bounces, knows whom to stop first and that
//                shields hold from below, and errs by up to 4 degrees
//   aim-same     never looks: always at the same angle towards the farther side, 30 degrees or, as in aim-same-45, what
//                the name says
//   aim-random   anywhere
//   aim-lowest   at the enemy that is next to the wall
class SimulatedPlayer {
  public:
    // Throws for a name that is not in the list above.
    explicit SimulatedPlayer(std::string_view policy);

    // Lets some frames pass in which he does what there is to do: he aims when he may, and calls the volley back when
    // the game offers it.
    void Act(HeadlessBattle& battle, Engine::Random& random) const;

  private:
    // The angle in degrees, 0 being to the right.
    std::function<double(const HeadlessBattle& battle, Engine::Random& random)> _aim;
};
