/*
 * Starts the A/B test service again and again against a local server and compares one string that
 * tells what happened, in order. The request handler writes the requests into `calls`, the
 * subscriptions made in Boot add what the service raises, and Calls runs some frames, hands the
 * string over and empties it. A start gets a new service and new analytics, but the database, the
 * clock and `replies` live as long as the fixture, so what one start stored decides what the next
 * one does.
 */
#include "Engine/Core/Text.h"
#include "Framework/Services/ABTest/ABTestService.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/User/UserService.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;

namespace {

// The slash in the key is escaped in a path, so requests show t1%2Fx. The number 2 must later come
// back as text.
constexpr const char* kOffer =
    R"({"testKey":"t1/x","variantKey":"v2","variantData":{"rewarded_video":"b","difficulty":2},"testInstanceStatus":"ASSIGNED"})";

// Shows which values later events would carry.
struct Analytics : AnalyticsLog {
    void AddConfigFromContext(const std::string& key, const std::function<std::optional<std::string>()>& v) override {
        additions[key] = v;
    }
    void RemoveConfigFromContext(const std::string& key) override { additions.erase(key); }
    std::map<std::string, std::function<std::optional<std::string>()>> additions;
};

// The server answers by the last part of the path; what it is asked and what the game hears stand in `calls`.
class ABTestServiceTest : public testing::Test {
  protected:
    ABTestServiceTest() {
        Engine::Loop::Reset();
        Engine::Clock::Use(&clock);
        ContextBuilder::Create()
            .BeginContext("ctx/common")
            .PutData("appid", "app")
            .EndContext()
            .BeginContext("ctx/abservice")
            .PutData("testimplementationpolicy", TestImplPolicy::Weak);
        Engine::LocalServers::Add(ZazaVediv::LocalBackend::kOrigin, [this](const Engine::HttpRequest& request) {
            const std::string path = request.url.substr(request.url.find("/v2/") + 3);
            // An escaped slash does not split the path: /test/t1%2Fx?appVersion=1.0.0 ends in
            // t1%2Fx?appVersion=1.0.0, and that, query included, is the key to use in `replies`.
            const std::string last = path.substr(path.rfind('/') + 1);
            calls += path;
            if (request.method == Engine::HttpMethod::Post) {
                const auto fields = Engine::FromJson<Engine::OrderedMap<Engine::JsonText>>(request.body);
                // The first eight fields of the body are skipped. The others are added as raw
                // JSON, so strings keep their quotes.
                for (size_t i = 8; i < fields.size(); ++i) calls += " " + fields[i].second.text;
            }
            calls += "; ";
            // A path without an entry gets a 500, so a test makes a request fail by leaving its
            // reply out.
            const auto reply = replies.find(last);
            return reply == replies.end() ? Engine::HttpReply{.status = 500}
                                          : Engine::HttpReply{.status = 200, .body = reply->second};
        });
    }
    // The clock is a member of this fixture, so it is taken out of use before it is gone.
    ~ABTestServiceTest() override { Engine::Clock::Use(nullptr); }

    // A start of the program, up to the end of the flow.
    std::string Boot() {
        ServiceLocator::Instance().Destroy();
        analytics = std::make_shared<Analytics>();
        service = std::make_shared<ABTestService>();
        // Subscribed before the services are loaded, so that nothing raised while they load is
        // missed.
        service->OnRegisterTestSuccess
            .Subscribe(nullptr,
                       [this](const ABTestInstanceData& test) { calls += "success " + test.variantKey + "; "; })
            .Keep();
        service->OnRegisterTestFail
            .Subscribe(nullptr,
                       [this](const ABTestErrorArgs& e) { calls += "fail " + std::to_string(e.errorCode) + "; "; })
            .Keep();
        service->OnExitTest
            .Subscribe(nullptr, [this](const ABTestInstanceData& test) { calls += "exit " + test.testKey + "; "; })
            .Keep();
        // No separator follows, so a request made after the end of the flow stands right behind
        // it, as in done/test/t/notify-status.
        service->OnBootFlowCompleted.Subscribe(nullptr, [this] { calls += "done"; }).Keep();
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(db)
                                                    .Add<IUserService>(std::make_shared<UserService>())
                                                    .Add<IAnalyticsService>(analytics)
                                                    .Add<IABTestService>(service));
        return Calls();
    }
    std::string Calls() {
        for (int i = 0; i < 10; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(calls, {});
    }

    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(1'700'000'000).Ticks()};
    std::map<std::string, std::string> replies;
    std::string calls;
    const std::shared_ptr<PersistencyService> db = std::make_shared<PersistencyService>();
    std::shared_ptr<Analytics> analytics;
    std::shared_ptr<ABTestService> service;
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(ABTestServiceTest);

TEST_F(ABTestServiceTest, EveryReplyEndsTheFlowOnce) {
    // An offer without a test key ends in 904, one with a key but no usable variant in 905, and
    // one that is already ACCEPTED succeeds.
    const struct {
        const char* offer;
        const char* calls;
    } cases[] = {
        {R"({"variantData":{}})", "fail 904; done"},
        {R"({"testKey":"t1"})", R"(/test/t1/notify-status "REJECTED" "INVALID_VARIANT"; fail 905; done)"},
        {R"({"testKey":"t1","variantData":"b"})", "fail 905; done"},
        {R"({"testKey":"t1","variantKey":"v","variantData":{},"testInstanceStatus":"ACCEPTED"})", "success v; done"},
    };
    for (const auto& each : cases) {
        replies["register"] = each.offer;
        const std::string heard = Boot();
        EXPECT_TRUE(heard.starts_with("/register ")) << heard;
        // What the game hears does not wait for the server.
        for (const std::string& part : Engine::Text::Split(each.calls, ';')) {
            EXPECT_NE(heard.find(Engine::Text::Trim(part)), heard.npos) << heard;
        }
        EXPECT_EQ(heard.find("done"), heard.rfind("done"));
        // Without the stored state the next case asks the server again instead of going on from
        // this one.
        db->Remove("sttg/abservice/config");
        db->Remove("sttg/abservice/abconfig");
    }
    replies.clear();
    EXPECT_EQ(Boot(), R"(/register "EXISTING_USER"; fail 10000; done)");
    // After a failed registration the start stays silent at 43199; one more makes 43200, and it
    // asks again.
    clock.Advance(43199);
    EXPECT_EQ(Boot(), "done");
    clock.Advance(1);
    EXPECT_EQ(Boot(), R"(/register "EXISTING_USER"; fail 10000; done)");
}

TEST_F(ABTestServiceTest, ATestCountsFromItsAcceptanceToItsRelease) {
    replies["register"] = kOffer;
    // notify-status has no reply yet and fails, so no success is raised and analytics gets no
    // values of the test.
    EXPECT_EQ(Boot(), R"(/register "NEW_USER"; /test/t1%2Fx/notify-status "ACCEPTED" null; done)");
    EXPECT_TRUE(analytics->additions.empty());

    // The server was out of reach; the next start makes up for it.
    replies["notify-status"] = R"({"status":"ok","testKey":"t1/x","testInstanceStatus":"ACCEPTED"})";
    const std::string ask = "/test/t1%2Fx?appVersion=1.0.0; ";
    replies["t1%2Fx?appVersion=1.0.0"] = R"({"testStatus":"PUBLISHED"})";
    // The offer was stored, so this start asks for the state of the test instead of registering,
    // repeats the acceptance and, now that it is answered, raises the success.
    EXPECT_EQ(Boot(), ask + R"(/test/t1%2Fx/notify-status "ACCEPTED" null; success v2; done)");
    EXPECT_EQ(analytics->additions.at("variant_key")(), "v2");
    EXPECT_EQ(service->GetRegisteredTest()->VariantDataAsDict(),
              (Engine::OrderedMap<std::string>{{"rewarded_video", "b"}, {"difficulty", "2"}}));
    EXPECT_EQ(Boot(), ask + "done");

    replies["t1%2Fx?appVersion=1.0.0"] = R"({"testStatus":"USERS_RELEASED"})";
    // A released test is exited at the next start: its values leave analytics, the stored test
    // becomes null and the history gets an entry.
    EXPECT_EQ(Boot(), ask + "exit t1/x; done");
    EXPECT_TRUE(analytics->additions.empty());
    EXPECT_EQ(db->GetString("sttg/abservice/abconfig"), "null");
    EXPECT_TRUE(db->GetString("sttg/abservice/abtest_history").starts_with(R"([{"testKey":"t1/x","variantKey":"v2",)"));
}

TEST_F(ABTestServiceTest, ATestThatTheGameLeftStaysLeft) {
    replies["register"] = R"({"testKey":"t","variantKey":"v","variantData":{},"testInstanceStatus":"ACCEPTED"})";
    EXPECT_EQ(Boot(), R"(/register "NEW_USER"; success v; done)");
    service->ForceToExitCurrentTest();
    // The exit holds at once, before a frame has run and before the server has answered.
    EXPECT_FALSE(service->IsInABTest());
    // This notice fails for want of a reply, so the key stays on the list of exits still to be
    // told.
    EXPECT_EQ(Calls(), R"(/test/t/notify-status "REJECTED" "CLIENT_FORCED_TO_REJECT"; )");
    EXPECT_TRUE(analytics->events.at(0).starts_with("abtest_forced_exit hubbrill_id="));
    clock.Advance(43200);
    replies["notify-status"] = R"({"status":"ok","testKey":"t","testInstanceStatus":"REJECTED"})";
    // The same test is offered again and refused with 906. After the flow the old notice is sent
    // once more, and its answer empties the list checked below.
    EXPECT_EQ(
        Boot(),
        R"(/register "EXISTING_USER"; fail 906; done/test/t/notify-status "REJECTED" "CLIENT_FORCED_TO_REJECT"; )");
    EXPECT_TRUE(db->GetString("sttg/abservice/config").ends_with(R"("forcedExitButNotNotifiedTestKeyList":[]})"));
}

TEST_F(ABTestServiceTest, TheGameMayLeaveATestAsItBegins) {
    struct Leaver : IABTest {
        std::string TestSlug() const override { return "slug"; }
        void RegisterSuccessHandler(const ABTestInstanceData& test) override {
            ServiceLocator::Instance().GetService<IABTestService>().ForceToExitCurrentTest();
            left = test.testKey;
        }
        void ExitTestHandler(const std::string&, const std::string&) override {}
        std::string left;
    };
    const auto leaver = std::make_shared<Leaver>();
    Context::GetInstance().PutData("ctx/abservice", "testimplementations",
                                   std::vector<std::shared_ptr<IABTest>>{leaver});
    replies["register"] = R"({"testKey":"t","variantKey":"v","variantData":{},"testSlug":"slug"})";
    replies["notify-status"] = R"({"status":"ok","testKey":"t","testInstanceStatus":"ACCEPTED"})";
    // The acceptance is told before the handler leaves the test, the rejection after the flow has
    // ended. No success is heard, as the test is already left by then.
    EXPECT_EQ(Boot(), R"(/register "NEW_USER"; /test/t/notify-status "ACCEPTED" null; )"
                      R"(done/test/t/notify-status "REJECTED" "CLIENT_FORCED_TO_REJECT"; )");
    EXPECT_EQ(leaver->left, "t");
    EXPECT_FALSE(service->IsInABTest());
}

TEST_F(ABTestServiceTest, AWrongConfigurationIsRefused) {
    Context::GetInstance().PutData("ctx/abservice", "registertestcalltimelimit", 60);  // too short a kind of number
    // The refusal does not stop the start itself; the service is merely absent from the locator
    // afterwards.
    Boot();
    EXPECT_TRUE(log.Contains("Problem on context parameters : [ctx/abservice]: Invalid:registertestcalltimelimit,"));
    EXPECT_FALSE(ServiceLocator::Instance().HasService<IABTestService>());
}
