#pragma once

#include <algorithm>

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Battle/Views/ViewController.h"

namespace ZazaVediv::Plonko {

// Each enemy costs the juggernaut as much damage as it has health. With the last of it the juggernaut breaks.
struct JuggernautDamageSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            enemy.IsJuggernautTouched(false);
            const Entity hero = pool.juggernautRemainingDamageEntity();
            if (hero && enemy.hasHealth()) Hurt(enemy, hero);
        }
    }

  private:
    static void Hurt(Entity enemy, Entity hero) {
        const int left = hero.juggernautRemainingDamage().value;
        if (left <= 0) return;
        const int damage = std::min(enemy.health().value, left);
        HurtWithHero(enemy, HeroType::Juggernaut, damage);
        hero.ReplaceJuggernautRemainingDamage(left - damage);
        if (damage < left) return;
        hero.IsDead(true);
        Effects::ShowFor(1, "JuggernautDestroy", hero.view().controller->Position());
    }
};

}  // namespace ZazaVediv::Plonko
