#pragma once

#include <array>
#include <memory>

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// The five pools of the battle. They are made once at start-up and emptied after every stage.
class Pools {
  public:
    static Pools& sharedInstance();

    std::unique_ptr<Pool> common;  // the commander's figure
    std::unique_ptr<Pool> game;    // the battle itself
    std::unique_ptr<Pool> input;   // touches
    std::unique_ptr<Pool> meta;
    std::unique_ptr<Pool> ui;

    // Makes all pools anew, in the order above. Before the first time there are none.
    void SetAllPools();
    std::array<Pool*, 5> allPools() const { return {common.get(), game.get(), input.get(), meta.get(), ui.get()}; }
};

}  // namespace ZazaVediv::Plonko
