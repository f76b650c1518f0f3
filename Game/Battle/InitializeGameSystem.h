#pragma once

#include "Game/Battle/BattleStep.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// The battle's first entities: the aim, the commander with the wall's health, the turn, the board. The turn begins with
// the first wave.
struct InitializeGameSystem : BattleStep {
    using BattleStep::BattleStep;

    void Initialize() override {
        pool.CreateEntity().AddGameData({});
        pool.CreateEntity().IsCommander(true).AddHealth(PlayerUtils::GetWallMaxHealth(), {}).AddHitWave(0);
        pool.CreateEntity().AddGameStatus(GameStatus::ENEMIES_SPAWNING).AddScore(0).AddLastHit(0);
        pool.CreateEntity().AddGrid(GridUtils::kBoard, GridNodes(GridUtils::kBoard));
        pool.CreateEntity().AddSpawnAmount(0);
        UiUtils::EnablePowerUpButtons();
    }
    void Execute(Engine::Entities) override {}
};

}  // namespace ZazaVediv::Plonko
