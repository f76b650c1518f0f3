#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Physics/Flight.h"

class HeadlessBattle;

// The board as somebody has it in mind who is about to aim: what stands there, and where a ball would go.
class BoardInMind {
  public:
    // What a ball bounces off. Walls have no health.
    struct Obstacle {
        Engine::Flight::Box box;
        double health = 0;
        bool hasShield = false;  // so nothing hurts it from below
        double danger = 0;       // about what it will cost the commander

        bool IsMonster() const { return health > 0; }
    };

    struct Ball {
        Engine::Flight::Circle circle;
        double way;                // that it has come by now
        Obstacle* hurt = nullptr;  // the monster that it has just hit, if it did harm there
    };

    explicit BoardInMind(const HeadlessBattle& battle);

    // A ball that leaves so far behind the first one.
    Ball Launched(double degrees, double behind = 0) const;
    // To the next bounce. False when the ball comes home before.
    bool Fly(Ball& ball);
    void Remove(const Obstacle& monster) { _obstacles.erase(_obstacles.begin() + (&monster - _obstacles.data())); }

  private:
    std::vector<Obstacle> _obstacles;
    Engine::Vec2 _start;
};
