#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Heroes/HeroHits.h"

namespace ZazaVediv::Plonko {

// Deals the ninja's hits for as long as it has some left; with the last one it is gone.
struct NinjaDamageSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            if (!enemy.hasNinjaDamage()) continue;
            const Entity hero = pool.ninjaHeroEntity();
            const int left = hero ? hero.ninjaHero().hitCount : 0;
            if (left > 0 && enemy.hasHealth()) {
                HurtWithHero(enemy, HeroType::Ninja, enemy.ninjaDamage().value);
                hero.ReplaceNinjaHero(left - 1).IsDead(left == 1);
            }
            enemy.RemoveNinjaDamage();
        }
    }
};

}  // namespace ZazaVediv::Plonko
