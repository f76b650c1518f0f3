/*
 * Hands the current health and the health from the enemy's data to its view on each pass, without
 * checking for a change; an enemy that has no view yet is left out.
 */
#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Views/EnemyViewController.h"

namespace ZazaVediv::Plonko {

// The bar and the number of every enemy's health.
struct HealthIndicatorSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        const auto enemies = AllOf(GameMatcher::Health, GameMatcher::Enemy, GameMatcher::View);
        for (const Entity enemy : pool.GetGroup(enemies).GetEntities()) {
            EnemyViewController::Of(enemy).ShowHealth(enemy.health().value, enemy.enemy().data.health);
        }
    }
};

}  // namespace ZazaVediv::Plonko
