#pragma once

#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"

// The clock of somebody who plays two or three times a day, for 10 to 20 minutes. The game runs on it meanwhile.
class Days {
  public:
    Days();
    ~Days() { Engine::Clock::Use(nullptr); }

    // He has played for so long. When that ends the sitting, it is hours later at once. The seed tells how many.
    void Play(double seconds, int seed);
    // The first one is 1.
    int Day() const;

  private:
    Engine::SetClock _clock;
    Engine::DateTime _end;  // of the sitting
};
