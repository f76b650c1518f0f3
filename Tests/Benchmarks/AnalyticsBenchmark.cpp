#include <benchmark/benchmark.h>

#include <fstream>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;

namespace {

// The parameters of a stage's end, the largest event there is.
EventData EndOfAStage() {
    EventData data;
    for (int i = 0; i < 32; ++i) data.emplace_back("parameter_" + std::to_string(i), std::to_string(i * 1000));
    return data;
}

std::shared_ptr<SDK::KAConfig> Offline() {
    Logger::Global().SetLevel(LogLevel::Error);
    auto config = std::make_shared<SDK::KAConfig>();
    config->endpoint = "http://127.0.0.1:9/";  // nobody listens there
    config->applicationId = config->applicationVersion = "app";
    config->userUniqueId = "0123456789abcdef0123456789abcdef";
    return config;
}

void WriteWaitingEvents(int count) {
    const SDK::Event event{.t = 1'700'000'000, .e = "c", .d = {{"ev", "endgame"}}, .p = EndOfAStage()};
    const std::string line = SDK::ClientFiles::Cipher().Encrypt(Engine::ToJson(event)) + "\n";
    std::ofstream file(SDK::ClientFiles::Path(SDK::ClientFiles::kBuffer));
    for (int i = 0; i < count; ++i) file << line;
}

}  // namespace

// What reporting a tap costs while 10,000 events wait for the network, the attempt to send included. The limit is 50
// microseconds.
static void EventWhileOffline(benchmark::State& state) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    WriteWaitingEvents(10'000);
    SDK::KA::Init(Offline());
    const EventData data = EndOfAStage();
    for (auto _ : state) {
        SDK::KA::TrackEvent("endgame", data);
        state.PauseTiming();
        for (int i = 0; i < 3; ++i) Engine::Loop::RunFrame(false);  // the attempt fails meanwhile
        state.ResumeTiming();
    }
}
BENCHMARK(EventWhileOffline)->Iterations(2000)->Unit(benchmark::kMicrosecond)->UseRealTime();

// The start of the client after a year without network, 300 events a day. It may take 20 ms more than any other start.
static void StartAfterAYearOffline(benchmark::State& state) {
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    WriteWaitingEvents(365 * 300);
    const auto config = Offline();
    for (auto _ : state) SDK::KA::Init(config);
}
BENCHMARK(StartAfterAYearOffline)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();
