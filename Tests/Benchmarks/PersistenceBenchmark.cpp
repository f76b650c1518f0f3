#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Loop/Loop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Services/Persistence/PersistencyService.h"

using namespace ZazaVediv::Framework;

// What a save costs the frame it falls into: a player's record of 20 KB among a hundred small settings. A pause between
// the frames, which is not counted, leaves the disk as much time as it has in the game.
static void SaveOfAPlayersRecord(benchmark::State& state) {
    const std::string folder = std::filesystem::current_path() / "persistence-benchmark";
    Engine::PreferenceStore::Device().KeepIn(folder + "/preferences");
    PersistencyService service;
    IPersistencyService& db = service;
    for (int i = 0; i < 100; ++i) db.SetInt("setting " + std::to_string(i), i);
    std::string record;
    while (record.size() < 20'000) record += R"({"id":"Juggernaut","level":12,"damage":20.5,"name":"Jürgen"},)";
    for (auto _ : state) {
        record[7] = record[7] == 'J' ? 'j' : 'J';
        db.SetString("player", record, true);
        Engine::Loop::RunFrame(false);
        state.PauseTiming();
        usleep(16'000);
        state.ResumeTiming();
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(SaveOfAPlayersRecord)->Iterations(300)->Unit(benchmark::kMicrosecond)->UseRealTime();
