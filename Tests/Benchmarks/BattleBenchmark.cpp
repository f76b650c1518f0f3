#include <benchmark/benchmark.h>

#include <filesystem>

#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Game/Entities/Pools.h"
#include "Game/Start.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;
using ZazaVediv::Plonko::GameStatus, ZazaVediv::Plonko::Pools;

static bool IsPlayersTurn() {
    auto& pool = *Pools::sharedInstance().game;
    return pool.hasGameStatus() && pool.gameStatus().value == GameStatus::WAITING_INPUT;
}

static void Shoot() {
    Input::Press({700, 1300});
    Loop::RunFrame(false);
    Input::Move({705, 1300});
    Loop::RunFrame(false);
    Input::Release();
}

// A frame of a stage while the volleys of a large army fly, without drawing: what battle_sim is made of.
static void BattleFrameUnseen(benchmark::State& state) {
    HeadlessBattle battle;
    GivePresetArmy(100);
    battle.Start(1);
    battle.Run(1);
    battle.Game().commanderEntity().health().value = 1000000;
    for (auto _ : state) {
        if (IsPlayersTurn()) Shoot();
        Loop::RunFrame(false);
    }
}
BENCHMARK(BattleFrameUnseen)->Iterations(5000)->Unit(benchmark::kMicrosecond);

// The real screen in a stage, at 1080 x 1920 without a graphics card, while a volley flies.
static void BattleFrame(benchmark::State& state) {
    const TemporaryFolder data;
    std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
    Folders::KeepAllIn(data.Path());
    Screen::OpenHidden();
    ZazaVediv::Plonko::StartGame();
    for (int i = 0; i < 120; ++i) Loop::RunFrame(false);
    Input::Press({540, 145});
    Loop::RunFrame(false);
    Input::Release();
    for (int i = 0; i < 300; ++i) Loop::RunFrame(false);
    for (int turn = 0; turn < 6; ++turn) {
        while (!IsPlayersTurn()) Loop::RunFrame(false);
        Shoot();
        Loop::RunFrame(false);
    }
    for (int i = 0; i < 60; ++i) Loop::RunFrame();
    for (auto _ : state) Loop::RunFrame();
}
BENCHMARK(BattleFrame)->Iterations(120)->Unit(benchmark::kMillisecond);
