// The packages beside what the game uses: reading a large JSON text, and a message that nobody wants to see.
#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "Packages/Json/JsonReader.h"
#include "Packages/Logger/Logger.h"

using Value = nlohmann::ordered_json;

static const std::string& OneMegabyte() {
    static const std::string text = [] {
        Value players = Value::array();
        // Each check writes out the whole array, so it is made only once per 500 players. The
        // numbers go on from round to round, 0 to 499 and then 500 to 999, until the text has at
        // least 1,000,000 bytes.
        for (int i = 0; players.dump().size() < 1'000'000; i += 500) {
            for (int k = i; k < i + 500; ++k) {
                players.push_back(
                    {{"id", k}, {"name", "player " + std::to_string(k)}, {"score", k * 1.25}, {"hats", {1, 2, 3}}});
            }
        }
        return players.dump();
    }();
    return text;
}

static void JsonReaderReadsOneMegabyte(benchmark::State& state) {
    for (auto _ : state) {
        benchmark::DoNotOptimize(Tarvo::Core::JsonUtil::JsonReader(OneMegabyte()).ReadObject());
    }
}
BENCHMARK(JsonReaderReadsOneMegabyte)->Unit(benchmark::kMillisecond);

// Reads the same text as the benchmark above, so the two times can be compared directly.
static void TheLibraryReadsOneMegabyte(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Value::parse(OneMegabyte()));
}
BENCHMARK(TheLibraryReadsOneMegabyte)->Unit(benchmark::kMillisecond);

static void PackageLoggerWhereALevelIsOff(benchmark::State& state) {
    auto& logger = Tarvo::Core::QLogger::LoggerFactory::ForName("Shop");
    int price = 0;
    // The argument is worked out before Debug is entered, so the increment is part of the measured
    // time even if no message is written.
    for (auto _ : state) logger.Debug("It costs {0}", ++price);
}
BENCHMARK(PackageLoggerWhereALevelIsOff);
