#include <benchmark/benchmark.h>

#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Start/KGApp.h"
#include "Framework/Start/KGAppConfig.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FirstQuestions.h"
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
    // The player has accepted the terms before, so nothing is asked.
    auto& stored = Engine::PreferenceStore::Instance();
    stored.SetInt("data_policy_terms_of_services_status", 1);
    stored.SetString("database_bool_Keys", "data_policy_terms_of_services_status");
    stored.SetString("data_policy_original_locale", "en_US");
    stored.SetString("database_string_Keys", "data_policy_original_locale");
    Engine::Device::Instance().locale = "en_US";
    for (auto _ : state) {
        KGApp::Init({.kgAppId = "app"});
        AnswerFirstQuestions();
    }
}
BENCHMARK(Start)->Iterations(1)->Unit(benchmark::kMillisecond);
