#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/Util.h"

namespace ZazaVediv::Plonko {

// A puff under every new enemy, once it has taken its first step. A boss falls from the sky, and raises it as he lands.
struct EnemySpawnParticleSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            const bool falls = enemy.enemy().data.size.height > 1;
            const Engine::Vec3 place = enemy.view().controller->Position() + Engine::Vec3(0, falls ? -3.2f : -1.8f);
            const float scale = Effects::SizeOn(enemy, 1.5f);
            Util::DelayedCall(falls ? 0.5f : 0.2f, [=] { Effects::Play("spawn_enemy_particle", place, scale, 2); });
        }
    }
};

}  // namespace ZazaVediv::Plonko
