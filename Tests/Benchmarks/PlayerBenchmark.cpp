/*
 * Measures what a player with much progress costs: a save together with the frame that follows it,
 * and the update of the values shown on the screens. FarPlayer prepares both by loading a
 * persistence service over a temporary folder and handing a filled GameData to PlayerUtils. The
 * benchmarks then work through the static functions of PlayerUtils, so a FarPlayer has to live as
 * long as their loops run.
 */
#include <benchmark/benchmark.h>

#include "Engine/Core/Log.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/ServiceBatch.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Content/TutorialData.h"
#include "Game/DataBinding/Context.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/HeroUnitFactory.h"
#include "Game/Player/PlayerFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/UnitFactory.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Plonko;
using Framework::Services::Persistence::Adapters::DevicePrefsAdapter;

namespace {

// A player far into the game: 20 units a row, 40 tutorials, 10 chests.
class FarPlayer {
  public:
    FarPlayer();
    // The order matters: the service's adapter was made with the store, so the services go before
    // it. The folder is declared first and is therefore destroyed last, after the store that keeps
    // its file there.
    ~FarPlayer() {
        Framework::ServiceLocator::Instance().Destroy();
        store.reset();
    }

  private:
    const TemporaryFolder folder;
    std::unique_ptr<Engine::PreferenceStore> store = std::make_unique<Engine::PreferenceStore>();
};

FarPlayer::FarPlayer() {
    Engine::Loop::Reset();
    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
    store->KeepIn(folder / "preferences");
    // The device preferences are the only back end, so what the service saves goes to the store in
    // the temporary folder.
    std::vector<Framework::PersistencyService::Adapter> backEnds = {std::make_shared<DevicePrefsAdapter>(*store)};
    Framework::ServiceLocator::Instance().LoadServices(Framework::ServiceBatch().Add<Framework::IPersistencyService>(
        std::make_shared<Framework::PersistencyService>(backEnds)));

    auto game = std::make_unique<GameData>();
    PlayerData& player = game->player = PlayerFactory::CreateDefault();
    player.commander.units.assign(20, UnitFactory::CreateUnit(UnitType::Frontline, 100));
    player.commander.units.insert(player.commander.units.end(), 20, UnitFactory::CreateUnit(UnitType::Backside, 100));
    // Whatever tutorials the default player brings are dropped, so that there are exactly 40, with
    // ids ending in 0 to 39.
    player.tutorials.clear();
    for (int i = 0; i < 40; ++i) {
        player.tutorials.push_back(std::make_shared<TutorialData>());
        player.tutorials.back()->id = "MeteorStrikeIntroduction" + std::to_string(i);
    }
    player.chests.assign(10, {500, 10'000, 20});
    game->heroUnits = HeroUnitFactory::CreateDefault();
    // PlayerUtils owns the game from here on; the benchmarks reach it through GetGame.
    PlayerUtils::SetGame(std::move(game));
}

}  // namespace

// A frame in which the player earns something.
static void PlayerSave(benchmark::State& state) {
    const FarPlayer player;
    for (auto _ : state) {
        // Changes the record in every round, so that no save finds the same data as the one
        // before.
        ++PlayerUtils::GetGame().player.softCurrency;
        PlayerUtils::Save();
        Engine::Loop::RunFrame(false);  // at whose end the record reaches the disk
    }
}
BENCHMARK(PlayerSave)->Unit(benchmark::kMillisecond);

// All that the screens show of the player, as written anew whenever gold is earned.
static void PlayerValues(benchmark::State& state) {
    const FarPlayer player;
    // The context is in the scene before the first update and is not part of the measured time.
    Engine::SceneObject::Create("Scene").AddComponent<DataBinding::Core::Context>("ui");
    for (auto _ : state) PlayerUtils::UpdateContext();
}
BENCHMARK(PlayerValues)->Unit(benchmark::kMicrosecond);
