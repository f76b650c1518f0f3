#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Framework/Core/Attribution/HBRLAttributionService.h"
#include "Framework/Core/ServiceLocator.h"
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
