#pragma once

#include <memory>

#include "Game/Player/GameData.h"
#include "Tests/Support/TestServices.h"

namespace ZazaVediv::DataBinding::Core {
class Context;
}

// The game as its rules see it, without a picture: a small record made by hand, the services, and an empty tree of "ui"
// values. Commander of level 7, three front and two back units of levels 3 and 5, two heroes.
struct TestGame {
    TestGame();

    ZazaVediv::DataBinding::Core::Context& ui;
    ZazaVediv::Plonko::GameData& game;
    ZazaVediv::Plonko::CommanderData& commander;
    TestServices services;
};
