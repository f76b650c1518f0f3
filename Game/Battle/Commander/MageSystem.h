#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {

// The commander walks to where the first ball of the volley came back; the next one starts from there. At the end of
// the stage the figure is back in its place in the menu, by magic.
struct MageSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        if (Turn::Is(*pools.game, GameStatus::ENEMIES_SPAWNING)) {
            Engine::Vec3 place = pools.common->magePosition().position;
            place.x = pools.game->indicatorPosition().value.x;
            pools.common->ReplaceMagePosition(place, 0.4f, true, nullptr);
        } else {
            if (Turn::Is(*pools.game, GameStatus::STAGE_ENDED)) {
                Puff(pools.common->magePosition().position);
                Puff(Constants::MAGE_MAIN_MENU_POSITION);
            }
            pools.common->ReplaceMagePosition(Constants::MAGE_MAIN_MENU_POSITION, 0, false, nullptr);
        }
    }

    static void Puff(Engine::Vec3 place) { Effects::Burst("destroy_unit_particle", {place.x, place.y + 0.2f, 0}, 4); }
};

}  // namespace ZazaVediv::Plonko
