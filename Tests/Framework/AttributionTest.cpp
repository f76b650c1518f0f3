/*
 * Checks how the install time is kept, how a conversion number is raised for the advertising
 * networks, and how sessions and purchases become event names. Each case loads its services into
 * the locator, which sets the service under test to work, lets it send, and destroys them again;
 * what lasts between runs lies in the persistency. The outgoing side is replaced by listeners that
 * collect what they are told, so the tests compare whole sequences. Time comes from a clock that
 * the tests install and take back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Attribution/AttributionManager.h"
#include "Framework/Services/Attribution/AttributionService.h"
#include "Framework/Services/Attribution/HBRLAttributionService.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;

namespace {

// Stands in for the user service. Whether this is the first install is the answer that the
// attribution code bases its choices on, so the cases set it.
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
    // The first install writes the current time over an old one and keeps systemVersion. A later
    // run leaves 5 alone. If nothing readable is stored and it is not the first install, the fixed
    // time 1451606400 is taken, the start of 2016 in UTC, so that such a player does not look new.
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
        // Stored before the services are loaded, because the service reads and rewrites its record
        // during LoadServices; nothing else is called before the checks.
        persistency->SetString("hbrl-attribution-app-data", each.before);
        const auto service = std::make_shared<HBRLAttributionService>();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(persistency)
                                                    .Add<IUserService>(std::make_shared<User>(each.isFirstInstall))
                                                    .Add<HBRLAttributionService>(service));
        EXPECT_EQ(persistency->GetString("hbrl-attribution-app-data"), each.after);
        EXPECT_EQ(service->GetFirstInstallTimestamp(), each.installed);
        // Empties the locator, so that the next case can put its own services in.
        ServiceLocator::Instance().Destroy();
    }
    // The clock is a local variable, so the global pointer must not outlive this function.
    Engine::Clock::Use(nullptr);
}

TEST(Attribution, TheNumberRisesDuringTheFirstDay) {
    Engine::SetClock clock(Engine::DateTime::FromUnixSeconds(1709294400).Ticks());
    Engine::Clock::Use(&clock);
    ContextBuilder::Create()
        .BeginContext("ctx/core-attribution")
        .PutData("skan-custom-event-map", Engine::OrderedMap<int>{{"small", 3}, {"large", 9}, {"wrong", -1}});
    const auto analytics = std::make_shared<AnalyticsLog>();
    const auto persistency = std::make_shared<PersistencyService>();
    std::vector<int> told;
    // The second function is where the numbers leave the service. The tests read them from told.
    const SkanBridge bridge = {[] { return true; }, [&](int value) { told.push_back(value); }};
    // What the networks hear in a run with these events.
    const auto run = [&](bool isFirstInstall, std::vector<std::string> events) {
        told.clear();
        const auto service = std::make_shared<HBRLAttributionService>(bridge);
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(persistency)
                                                    .Add<IAnalyticsService>(analytics)
                                                    .Add<IUserService>(std::make_shared<User>(isFirstInstall))
                                                    .Add<HBRLAttributionService>(service));
        service->RegisterAttributionEvent("own", 5);
        // The configuration already gives "small" the number 3, and that one holds. If 60 won, the
        // run below would end with 60.
        service->RegisterAttributionEvent("small", 60);
        for (const std::string& event : events) service->SendAttributionEvent(event, {});
        ServiceLocator::Instance().Destroy();
        return told;
    };
    // The start tells 0. "wrong" has a negative number and "unknown" has none, so both are passed
    // over. "own" raises the number to 5, and "small" with 3 would lower it, so it is refused and
    // reported as cv_lower.
    EXPECT_EQ(run(true, {"wrong", "unknown", "own", "small"}), (std::vector{0, 5}));
    EXPECT_EQ(analytics->events.front(),
              "attr_skan method=method_init cv=-1 attr_win_left=86400 attr_win_started=-1 est_attr_time=-1");
    // The window ends a day after the install: 1709294400 + 86400 = 1709380800. The clock has not
    // moved, so the whole 86400 seconds are left.
    EXPECT_EQ(analytics->events.back(),
              "attr_skan method=method_updatecv status=fail reason=cv_lower cv=5 attr_win_left=86400 "
              "est_attr_time=1709380800");
    clock.Advance(86400);
    // The last second of the window still counts. The 0 of the start is not repeated, because an
    // earlier run has already sent it.
    EXPECT_EQ(run(false, {"large"}), std::vector{9});
    clock.Advance(1);
    // One second later the window is closed. The event would bring the same 9 as before, so the
    // stored record is checked as well.
    EXPECT_EQ(run(false, {"large"}), std::vector<int>());
    EXPECT_THAT(persistency->GetString("hbrl-skan-attr-data"), testing::HasSubstr(R"("status":1)"));

    persistency->Remove("hbrl-attribution-app-data");
    persistency->Remove("hbrl-skan-attr-data");
    // Without any record the install time falls back to the fixed old one, as in the test above,
    // and the day after that is long over.
    EXPECT_EQ(run(false, {"large"}), std::vector<int>()) << "for an install from before";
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
        // An empty storedStarts has to mean that no number is stored, whatever an earlier run has
        // left behind.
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
        // The limits belong to the lower class: 1.99 is still Lte199 and 3.99 still Lte399, while
        // 3.991 is already Gt399. The prices are decimals, so the last one is not rounded down.
        for (const char* price : {"0.99", "1.99", "3.99", "3.991"}) {
            service->SendRevenueEvent(*Engine::Decimal::Parse(price));
        }
        ServiceLocator::Instance().Destroy();
        return partner->heard;
    };
    // The first session has the number 0 and sends no session event, but its purchases carry the
    // 0.
    EXPECT_EQ(run({}, true), "RevenueLte199_0 RevenueLte199_0 RevenueLte399_0 RevenueGt399_0 ");
    EXPECT_EQ(run(0, false), "SessionCount_1 RevenueLte199_1 RevenueLte199_1 RevenueLte399_1 RevenueGt399_1 ");
    // The stored 15 would become 16, which does not fit into the four bits of the session, so not
    // even purchases are sent. The next run is as silent: it has no stored number and is not the
    // first session.
    EXPECT_EQ(run(15, false), "");
    EXPECT_EQ(run({}, false), "");

    const LogWatch log;
    // The table is written to the log at this level, so it must be set before the map is asked
    // for.
    Logger::Of<AttributionManager>().SetLevel(LogLevel::Debug);
    const auto map = AttributionManager::GetAttributionEventMap();
    // The number has two bits for the kind and four for the session: 11 and 0001 give 110001,
    // which is 3 * 16 + 1 = 49. Four kinds with 16 sessions make the 64 entries below.
    EXPECT_TRUE(log.Contains("         >3.99$          1               11             0001   110001         49 \n"));
    ASSERT_EQ(map.size(), 64u);
    EXPECT_EQ(map[0], std::pair(std::string("f6e0c134-47f3-4b02-b86b-2070fbb126f3"), 0));
    EXPECT_EQ(map[49], std::pair(std::string("RevenueGt399_1"), 49));
    // The nearest values outside of 0 to 15.
    for (const int session : {-1, 16}) {
        EXPECT_THROW(AttributionManager::GetCvValue(AttributionEvent::SessionCount, session), Engine::InvalidArgument);
    }
}
