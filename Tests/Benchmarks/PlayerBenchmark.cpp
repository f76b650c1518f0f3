#include <benchmark/benchmark.h>

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Core/ServiceBatch.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Core/Factories.h"
#include "Game/Core/PlayerFactory.h"
#include "Game/Core/PlayerSaving.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/TutorialData.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;
using Framework::Services::Persistence::Adapters::DevicePrefsAdapter;

// A frame in which a player far into the game earns something: 20 units a row, 40 tutorials, 10 chests.
static void PlayerSave(benchmark::State& state) {
    Engine::Loop::Reset();
    Engine::Log::PrintToConsole(false);
    const auto folder = std::filesystem::temp_directory_path() / "plonko_benchmark";
    auto store = std::make_unique<Engine::PreferenceStore>();
    store->KeepIn(folder / "preferences");
    std::vector<Framework::PersistencyService::Adapter> backEnds = {std::make_shared<DevicePrefsAdapter>(*store)};
    Framework::ServiceLocator::Instance().LoadServices(Framework::ServiceBatch().Add<Framework::IPersistencyService>(
        std::make_shared<Framework::PersistencyService>(backEnds)));

    auto game = std::make_unique<GameData>();
    PlayerData& player = game->player = PlayerFactory::CreateDefault();
    player.commander.units.assign(20, UnitFactory::CreateUnit(UnitType::Frontline, 100));
    player.commander.units.insert(player.commander.units.end(), 20, UnitFactory::CreateUnit(UnitType::Backside, 100));
    player.tutorials.clear();
    for (int i = 0; i < 40; ++i) {
        player.tutorials.push_back(std::make_shared<TutorialData>());
        player.tutorials.back()->id = "MeteorStrikeIntroduction" + std::to_string(i);
    }
    player.chests.assign(10, {500, 10'000, 20});
    PlayerUtils::SetGame(std::move(game));

    for (auto _ : state) {
        ++player.softCurrency;
        PlayerUtils::Save();
        Engine::Loop::RunFrame(false);  // at whose end the record reaches the disk
    }
    Framework::ServiceLocator::Instance().Destroy();
    store.reset();
    std::filesystem::remove_all(folder);
}
BENCHMARK(PlayerSave)->Unit(benchmark::kMillisecond);
