#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Services/Persistence/Adapters/SqlitePrefsAdapter.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Framework/Services/Persistence/PersistencyService.h"

using namespace ZazaVediv::Framework;

namespace {

// A player's record of 20 KB among a hundred small settings, on the disk.
class PlayersRecord {
  public:
    PlayersRecord() {
        Engine::Folders::KeepAllIn(_folder);
        while (record.size() < 20'000) record += R"({"id":"Juggernaut","level":12,"damage":20.5,"name":"Jürgen"},)";
    }
    ~PlayersRecord() { std::filesystem::remove_all(_folder); }

    std::unique_ptr<PersistencyService> Open(Storage storage) const {
        Engine::PreferenceStore::Instance().KeepIn(_folder + "/preferences");
        auto service = std::make_unique<PersistencyService>(OpenBackEnds(storage));
        service->Awake();
        return service;
    }

    std::string record;

  private:
    const std::string _folder = std::filesystem::current_path() / "persistence-benchmark";
};

void Fill(IPersistencyService& db, const std::string& record) {
    for (int i = 0; i < 100; ++i) db.SetInt("setting " + std::to_string(i), i);
    db.SetString("player", record, true);
    Engine::Loop::RunFrame(false);
}

}  // namespace

// What a save costs the frame it falls into. A pause between the frames, which is not counted, leaves the disk as much
// time as it has in the game.
static void SaveOfAPlayersRecord(benchmark::State& state, Storage storage) {
    PlayersRecord player;
    const auto service = player.Open(storage);
    IPersistencyService& db = *service;
    Fill(db, player.record);
    for (auto _ : state) {
        player.record[7] = player.record[7] == 'J' ? 'j' : 'J';
        db.SetString("player", player.record, true);
        Engine::Loop::RunFrame(false);
        state.PauseTiming();
        usleep(16'000);
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(SaveOfAPlayersRecord, Preferences, Storage::Preferences)
    ->Iterations(300)
    ->Unit(benchmark::kMicrosecond)
    ->UseRealTime();
BENCHMARK_CAPTURE(SaveOfAPlayersRecord, Sqlite, Storage::Sqlite)
    ->Iterations(300)
    ->Unit(benchmark::kMicrosecond)
    ->UseRealTime();

// What a start spends until the record can be asked for: a file is read whole, a database is opened, proved and read.
static void StartWithAPlayersRecord(benchmark::State& state, Storage storage) {
    const PlayersRecord player;
    Fill(*player.Open(storage), player.record);
    for (auto _ : state) {
        auto service = player.Open(storage);
        state.PauseTiming();  // it ends with the program, and the next one starts without entries
        service.reset();
        Engine::PreferenceStore::Instance().DeleteAll();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(StartWithAPlayersRecord, Preferences, Storage::Preferences)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(StartWithAPlayersRecord, Sqlite, Storage::Sqlite)->Unit(benchmark::kMicrosecond);

// What it costs to fetch the record from a database that is open.
static void ReadingAPlayersRecord(benchmark::State& state) {
    const PlayersRecord player;
    Services::Persistence::Adapters::SqlitePrefsAdapterFuture database;
    database.Set("player", player.record, true);
    Engine::Loop::RunFrame(false);
    for (auto _ : state) {
        const auto record = database.Get("player");
        if (!record || std::get<std::string>(*record) != player.record) state.SkipWithError("It is another record.");
    }
}
BENCHMARK(ReadingAPlayersRecord)->Unit(benchmark::kMicrosecond);
