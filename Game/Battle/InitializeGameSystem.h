#pragma once

#include "Game/Battle/GridUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

// The battle's first entities: the aim, the commander with the wall's health, the turn, the board. The turn begins with
// the first wave.
struct InitializeGameSystem {
    Pool& pool;

    void Initialize() {
        pool.CreateEntity().AddGameData({});
        pool.CreateEntity().IsCommander(true).AddHealth(PlayerUtils::GetWallMaxHealth(), {}).AddHitWave(0);
        pool.CreateEntity().AddGameStatus(GameStatus::ENEMIES_SPAWNING).AddScore(0).AddLastHit(0);
        pool.CreateEntity().AddGrid(GridUtils::kBoard, GridNodes(GridUtils::kBoard));
        pool.CreateEntity().AddSpawnAmount(0);
        UiUtils::EnablePowerUpButtons();
    }
};

}  // namespace ZazaVediv::Plonko
