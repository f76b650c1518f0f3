#include <benchmark/benchmark.h>

#include <filesystem>

#include "Engine/Core/Random.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Entities/Pools.h"
#include "Game/Start.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;
namespace Plonko = ZazaVediv::Plonko;
using Plonko::GameMatcher, Plonko::GameStatus, Plonko::Pools;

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

static void Tap(Vec2 place) {
    Input::Press(place);
    Loop::RunFrame(false);
    Input::Release();
}

// A frame of a late stage, drawn without a graphics card at so many times 1080 x 1920, with the board full of monsters
// and a whole army in the air.
static void BattleFrame(benchmark::State& state) {
    const TemporaryFolder data;
    std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
    Folders::KeepAllIn(data.Path());
    Screen::OpenHidden(1080 * static_cast<int>(state.range(0)), 1920 * static_cast<int>(state.range(0)));
    Plonko::StartGame();
    AnswerFirstQuestions();
    for (int i = 0; i < 120; ++i) Loop::RunFrame(false);
    GivePresetArmy(250);
    Random::Seed(16);  // the volley finds its way in between the monsters
    const Vec2 play{540, 145}, callBack{540, 64};
    Tap(play);
    for (int i = 0; i < 300; ++i) Loop::RunFrame(false);
    auto& stage = Plonko::StageUtils::Stage();
    stage.level = Plonko::Constants::NUMBER_OF_FIXED_STAGES;
    stage.waveCount = 20;
    stage.waves.assign(20, {1, 1, 1, 0, 1, 1});
    auto& game = *Pools::sharedInstance().game;
    for (int turn = 0; turn < 9; ++turn) {
        while (!IsPlayersTurn()) Loop::RunFrame(false);
        game.commanderEntity().health().value = 1000000;
        Shoot();
        for (int i = 0; i < 20; ++i) Loop::RunFrame(false);
        Tap(callBack);
        Loop::RunFrame(false);
    }
    while (!IsPlayersTurn()) Loop::RunFrame(false);
    for (const Plonko::Entity enemy : game.GetGroup(GameMatcher::Enemy).GetEntities()) {
        enemy.enemy().data.health = enemy.health().value = 9999;  // all stay to the end
    }
    Shoot();
    for (int i = 0; i < 200; ++i) Loop::RunFrame();
    state.counters["monsters"] = game.GetGroup(GameMatcher::Enemy).Count();
    state.counters["balls"] = game.GetGroup(GameMatcher::Unit).Count();
    for (auto _ : state) Loop::RunFrame();
}
BENCHMARK(BattleFrame)->Arg(1)->Arg(2)->Iterations(120)->Unit(benchmark::kMillisecond);
