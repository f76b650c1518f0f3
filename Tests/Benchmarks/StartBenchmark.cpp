#include <benchmark/benchmark.h>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/KGApp.h"
#include "Framework/Core/KGAppConfig.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;

// The framework's start through all four tiers, without network. A program starts once, so this is measured once a
// process, with nothing warmed up. It may take 20 ms.
static void Start(benchmark::State& state) {
    Engine::Loop::Reset();
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    ZazaVediv::LocalBackend::Start();
    ContextBuilder::Create()
        .BeginContext("HBRLCoreComplianceService")
        .EndContext()
        .BeginContext("AnalyticsService")
        .PutData("ApplicationId", "app")
        .EndContext()
        .BeginContext("ctx/qx7")
        .PutData("TarvoAppId", "1234567");
    for (auto _ : state) {
        KGApp::Init({.kgAppId = "app"});
        for (int frame = 0; !KGApp::Initialized(); ++frame) {
            if (frame == 600) return state.SkipWithError("the framework did not start");
            Engine::Loop::RunFrame(false);
        }
    }
}
BENCHMARK(Start)->Iterations(1)->Unit(benchmark::kMillisecond);
