#include "Tests/Support/HeadlessBattle.h"

#include "Engine/Core/Random.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Game/Battle/BareBoard.h"
#include "Game/Battle/GameController.h"
#include "Game/Battle/Turn.h"
#include "Game/Core/PlayerSaving.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/TutorialData.h"
#include "Game/Interface/DataBinding/Context.h"
#include "Tests/Support/PresetArmy.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;
using Engine::SceneObject;

HeadlessBattle::HeadlessBattle() {
    Engine::Loop::Reset();
    SceneObject::Create("Scene").AddComponent<DataBinding::Core::Context>("ui");
    PlayerUtils::SetGame(GameFactory::Create());
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
    GivePresetArmy(12);
    BareBoard::Open();
    Use(this);
}

void HeadlessBattle::Start(uint64_t seed) {
    Engine::Random::Seed(seed);
    ends.clear();
    SceneObject::Create("Game").AddComponent<GameController>();
}

void HeadlessBattle::Leave() {
    Turn::GoTo(Game(), GameStatus::GAME_OVER);
    SceneObject* views = Engine::Scene::Find("Game Views");
    Engine::Scene::Find("Game")->DestroyNow();
    if (views) views->DestroyAfter(0.2f);
}

void HeadlessBattle::Run(int frames) {
    for (int i = 0; i < frames; ++i) Engine::Loop::RunFrame(false);
}

void HeadlessBattle::Note(End end) {
    ends.push_back(end);
    Turn::GoTo(Game(), GameStatus::GAME_OVER);
}
