#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Framework/Core/Attribution/HBRLAttributionService.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Attribution/AttributionManager.h"
#include "Framework/Services/Attribution/AttributionService.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;

namespace {

struct User : AbstractService, IUserService {
    explicit User(bool isFirstInstall) : isFirstInstall(isFirstInstall) {}
    std::string GetUserId() override { return "u"; }
    bool IsFirstInstall() const override { return isFirstInstall; }
    bool isFirstInstall;
};

}  // namespace

TEST(Attribution, TheInstallIsRecordedOnce) {
    const Engine::SetClock clock(Engine::DateTime::FromUnixSeconds(1709294400).Ticks());
    Engine::Clock::Use(&clock);
    const LogWatch log;
    const struct {
        bool isFirstInstall;
        const char* before;
        const char* after;
        int64_t installed;
    } cases[] = {
        {true, R"({"fit":5,"systemVersion":2})", R"({"fit":1709294400,"systemVersion":2})", 1709294400},
        {false, R"({"fit":5,"systemVersion":2})", R"({"fit":5,"systemVersion":2})", 5},
        {false, "", R"({"fit":1451606400,"systemVersion":1})", 1451606400},
        {false, "{", R"({"fit":1451606400,"systemVersion":1})", 1451606400},
    };
    for (const auto& each : cases) {
        const auto persistency = std::make_shared<PersistencyService>();
        persistency->SetString("hbrl-attribution-app-data", each.before);
        const auto service = std::make_shared<HBRLAttributionService>();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(persistency)
                                                    .Add<IUserService>(std::make_shared<User>(each.isFirstInstall))
                                                    .Add<HBRLAttributionService>(service));
        EXPECT_EQ(persistency->GetString("hbrl-attribution-app-data"), each.after);
        EXPECT_EQ(service->GetFirstInstallTimestamp(), each.installed);
        ServiceLocator::Instance().Destroy();
    }
    Engine::Clock::Use(nullptr);
}

TEST(Attribution, TheNumberTellsStartsAndPurchases) {
    struct Partner : AbstractService, IHBRLAttributionService {
        bool IsFirstInstallSession() const override { return isFirst; }
        int64_t GetFirstInstallTimestamp() const override { return 0; }
        void SendAttributionEvent(const std::string& key, const std::map<std::string, std::string>&) override {
            heard += key + " ";
        }
        bool isFirst = false;
        std::string heard;
    };
    // What the partner hears in a run with its start and some purchases.
    const auto run = [](std::optional<int> storedStarts, bool isFirst) {
        const auto persistency = std::make_shared<PersistencyService>();
        persistency->Remove("_AttributionSessionValue");
        if (storedStarts) persistency->SetInt("_AttributionSessionValue", *storedStarts);
        const auto partner = std::make_shared<Partner>();
        partner->isFirst = isFirst;
        const auto service = std::make_shared<AttributionService>();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(persistency)
                                                    .Add<IHBRLAttributionService>(partner)
                                                    .Add<IAttributionService>(service));
        service->SendEvent(AttributionEvent::SessionCount);
        for (const char* price : {"0.99", "1.99", "3.99", "3.991"}) {
            service->SendRevenueEvent(*Engine::Decimal::Parse(price));
        }
        ServiceLocator::Instance().Destroy();
        return partner->heard;
    };
    EXPECT_EQ(run({}, true), "RevenueLte199_0 RevenueLte199_0 RevenueLte399_0 RevenueGt399_0 ");
    EXPECT_EQ(run(0, false), "SessionCount_1 RevenueLte199_1 RevenueLte199_1 RevenueLte399_1 RevenueGt399_1 ");
    EXPECT_EQ(run(15, false), "");
    EXPECT_EQ(run({}, false), "");

    const auto map = AttributionManager::GetAttributionEventMap();
    ASSERT_EQ(map.size(), 64u);
    EXPECT_EQ(map[0], std::pair(std::string("f6e0c134-47f3-4b02-b86b-2070fbb126f3"), 0));
    EXPECT_EQ(map[49], std::pair(std::string("RevenueGt399_1"), 49));
}
