/*
 * Drives a battle through the engine's own loop, with scripted touches in place of a finger. The
 * constructor resets the loop, sets up a game and its board and registers the object as the
 * StageFlow; Start then adds the controller, Run moves time on, and Leave clears the way for
 * another Start. The board and the pools are shared by the whole process, so only one such battle
 * can be in use at a time.
 */
#include "Tests/Support/HeadlessBattle.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Battle/BattleScripts.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/ObjectPool.h"
#include "Game/DataBinding/Context.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Tests/Support/PresetArmy.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;
using Engine::SceneObject, Engine::Vec2, Engine::Input;

// What the program has ready when its first stage begins.
static void OpenBoard() {
    RegisterBattleScripts();
    PlayerUtils::ListenToStages();
    StageUtils::ListenToStages();
    Pools::sharedInstance().SetAllPools();
    Engine::SceneTemplate::Load("Scenes/Battle").Instantiate();
    ObjectPool::GetInstance().Init(SceneObject::Create("Pooled Objects"));
    ObjectPool::GetInstance().RegisterAll();
}

HeadlessBattle::HeadlessBattle() {
    Engine::Loop::Reset();
    SceneObject::Create("Scene").AddComponent<DataBinding::Core::Context>("ui");
    PlayerUtils::SetGame(GameFactory::Create());
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
    GivePresetArmy(12);
    OpenBoard();
    Use(this);
}

void HeadlessBattle::Start(uint64_t seed) {
    // Seeded before the controller exists, so that whatever it draws already follows the seed.
    Engine::Random::Seed(seed);
    ends.clear();
    SceneObject::Create("Game").AddComponent<GameController>();
}

void HeadlessBattle::StartWaves(std::vector<std::vector<int>> waves, uint64_t seed) {
    Start(seed);
    // Changing the stage after Start is early enough, because the first pass runs only with the
    // next frame.
    StageData& stage = StageUtils::Stage();
    stage.level = Constants::NUMBER_OF_FIXED_STAGES;
    stage.waveCount = static_cast<int>(waves.size());
    stage.chestWave = 0;
    stage.waves = std::move(waves);
}

void HeadlessBattle::Leave() {
    Turn::GoTo(Game(), GameStatus::GAME_OVER);
    SceneObject* views = Engine::Scene::Find("Game Views");
    Engine::Scene::Find("Game")->DestroyNow();
    // The views outlive the game by 0.2 seconds, so frames have to be run before they are gone.
    if (views) views->DestroyAfter(0.2f);
}

void HeadlessBattle::Run(int frames) {
    for (int i = 0; i < frames; ++i) Engine::Loop::RunFrame(false);
}

void HeadlessBattle::RunUntil(GameStatus status) {
    for (int i = 0; i < 3600; ++i) {
        // The status may not exist yet in the first frames, so its presence is asked first. If it
        // is already the wanted one, no frame runs.
        if (Game().hasGameStatus() && Status() == status) return;
        Run(1);
    }
    throw Engine::InvalidOperation("the battle does not get to " + Engine::EnumName(status));
}

void HeadlessBattle::Shoot(Vec2 direction) {
    const Vec2 place = FingerPlaceFor(direction);
    Input::Press(place + Vec2(0, 40));
    Run(1);
    // The aim follows the mean of the last few places.
    for (int i = 0; i <= Constants::INPUT_SMOOTHING; ++i) {
        Input::Move(place + Vec2(0, i % 2 ? 0.01f : 0));
        Run(1);
    }
    Input::Release();
    Run(1);
}

void HeadlessBattle::CallBack() {
    Input::Press({540, 1200});
    Run(1);
    // A drag of 500 pixels; y grows upwards here, so this goes down.
    Input::Move({540, 700});
    Run(1);
    Input::Release();
    Run(1);
}

Vec2 HeadlessBattle::LaunchPlace() const {
    return (Pools::sharedInstance().common->magePosition().position + Constants::ATTACK_LINE_DIFF).XY();
}

// Far away, but still on the screen.
Vec2 HeadlessBattle::FingerPlaceFor(Vec2 direction) const {
    constexpr float kFar = 10, kScreenEdge = 7.5f, kLowest = -8.4f;
    const Vec2 start = LaunchPlace();
    // How far the finger can go before it reaches the side. From x = 0 in direction (0.8, 0.6)
    // that is 7.5 / 0.8 = 9.375, less than kFar, so the target lies on the edge. A direction
    // straight up has no side to reach and would divide by zero.
    const float toEdge = direction.x == 0 ? kFar : (std::copysign(kScreenEdge, direction.x) - start.x) / direction.x;
    const Vec2 target = start + direction * std::min(kFar, toEdge);
    return Engine::Screen::FromWorld({target.x, std::max(target.y, kLowest)});
}

void HeadlessBattle::Note(End end) {
    ends.push_back(end);
    // Each kind of end leads to the same status, so only the list tells a won stage from a lost
    // one.
    Turn::GoTo(Game(), GameStatus::GAME_OVER);
}
