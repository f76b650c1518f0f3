/*
 * Three steps that carry a value from an enemy's components to its view: the look, the colour of
 * the health bar and the tint. Each goes through the view component, so the enemy must have its
 * view before they run.
 */
#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Battle/Views/Painter.h"
#include "Game/Entities/Components.h"

// How new enemies get their looks, each part as soon as it is known.
namespace ZazaVediv::Plonko {

struct EnemyVisualSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            // The enemy's data goes along with the key, since its width sets the scale and its
            // type the health bar's style.
            EnemyViewController::Of(enemy).SetVisual(enemy.enemyVisual().key, enemy.enemy().data);
        }
    }
};

struct EnemyHealthBarColorSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            EnemyViewController::Of(enemy).SetHealthBarColor(enemy.enemyHealthBarColor().value);
        }
    }
};

struct EnemyColorSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities enemies) override {
        for (const Entity enemy : enemies) {
            Painter* painter = enemy.view().controller->Object().GetInChildren<Painter>();
            // A look without a Painter keeps its own colours.
            if (painter) painter->Paint(enemy.color().value);
        }
    }
};

}  // namespace ZazaVediv::Plonko
