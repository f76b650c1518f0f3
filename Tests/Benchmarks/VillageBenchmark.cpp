#include <benchmark/benchmark.h>

#include <filesystem>

#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Game/Start.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

// The main screen with all that moves on it, at 1080 x 1920 without a graphics card. The game starts once a process.
static void VillageFrame(benchmark::State& state) {
    const TemporaryFolder data;
    std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
    Folders::KeepAllIn(data.Path());
    Screen::OpenHidden(1080, 1920);
    ZazaVediv::Plonko::StartGame();
    AnswerFirstQuestions();
    for (int i = 0; i < 120; ++i) Loop::RunFrame();
    for (auto _ : state) Loop::RunFrame();
}
BENCHMARK(VillageFrame)->Iterations(300)->Unit(benchmark::kMillisecond);
