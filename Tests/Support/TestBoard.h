#pragma once

#include <string_view>

#include "Game/Player/HeroUnitData.h"
#include "Tests/Support/HeadlessBattle.h"

// A battle whose board was cleared while the player may aim. A test puts on it what it needs.
class TestBoard : public HeadlessBattle {
  public:
    TestBoard();

    // An enemy on that cell, with its view from the next frame on.
    ZazaVediv::Plonko::Entity AddEnemy(ZazaVediv::Plonko::Index place, int health, std::string_view type = "standard");
    // A volley of only this hero, straight up in that lane. It has entered the board when this returns.
    ZazaVediv::Plonko::Entity Launch(ZazaVediv::Plonko::HeroType type, int damage, int lane);
};
