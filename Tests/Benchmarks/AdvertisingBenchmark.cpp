/*
 * Measures how long advertising takes to start. The loop, the context and the other services are
 * set up before the timed part; the pass then loads the house SDK, creates and registers the
 * service, asks for a rewarded video and runs three frames.
 */
#include <benchmark/benchmark.h>

#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Advertising/AdvertisingService.h"
#include "Game/Services/ContextInitializer.h"
#include "Tests/Support/NobodyAsks.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;
using namespace ZazaVediv::Plonko;

namespace {

struct KnownPlayer : AbstractService, IQidService {
    // Answers within the call, so no wait for the ID is measured.
    void Get(Engine::Callback<void(const std::string&)> success, Engine::Callback<void()>) override { success("q1"); }
};

}  // namespace

// What advertisements add to the start of the game, until the first video can be offered. It may take 2 ms.
static void StartOfAdvertising(benchmark::State& state) {
    Engine::Loop::Reset();
    ContextInitializer().Initialize();
    auto& locator = ServiceLocator::Instance();
    locator.LoadServices(ServiceBatch()
                             .Add<IAnalyticsService>(std::make_shared<AnalyticsLog>())
                             .Add<IQidService>(std::make_shared<KnownPlayer>())
                             .Add<IComplianceService>(std::make_shared<NobodyAsks>()));
    for (auto _ : state) {
        Tarvo::Ads::House::HouseSdk::Load();
        const auto ads = std::make_shared<AdvertisingService>();
        locator.LoadServices(ServiceBatch().Add<IAdvertisingService>(ads));
        ads->CreateGuardInitializationZone([&](bool) { ads->RewardedAd().Precache(); });
        for (int frame = 0; frame < 3; ++frame) Engine::Loop::RunFrame(false);
        // The time only counts if a video is ready after these three frames.
        if (!ads->RewardedAd().IsAvailable()) state.SkipWithError("there is no video");
    }
}
// A single pass, so the time is that of a first start and not an average over repeated ones.
BENCHMARK(StartOfAdvertising)->Iterations(1)->Unit(benchmark::kMillisecond);
