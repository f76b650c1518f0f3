/*
 * Drives the moderation client through reports, state questions and confirmations, and checks what
 * it asks, what it tells and what it keeps across a restart. The fixture writes the server's
 * address to the settings, builds the services anew and answers their requests from a table of
 * paths. Callbacks write into one string, while request paths gather in a list that After empties.
 * Time has two sides here: frames make the retry pauses pass, and the set clock moves the daily
 * limit and the timestamps. An answer has to be in the table before the frames that bring the
 * request are run.
 */
#include "Framework/Services/Moderation/PictalooService.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGErrorRepository.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/User/UserService.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;
using Texts = std::vector<std::string>;

namespace {

// The client and a server inside the program that answers as the test says; where the test says nothing it fails.
class PictalooServiceTest : public testing::Test {
  protected:
    PictalooServiceTest() {
        Engine::Clock::Use(&clock);
        Engine::Folders::KeepAllIn(folder.Path());
        ContextBuilder::Create().BeginContext("ctx/common").PutData("appid", "app");
        Engine::LocalServers::Add("https://moderators", [this](const Engine::HttpRequest& request) {
            const std::string path = request.url.substr(request.url.find('/', 8));
            requests.push_back(path);
            lastBody = request.body;
            const auto answer = answers.find(path);
            if (answer != answers.end()) return Engine::HttpReply{.status = 200, .body = answer->second};
            // A path without an entry is refused with code 77, so a failing report is heard as
            // "77;", and a test of retries needs only to leave the answer out.
            return Engine::HttpReply{.status = 400, .body = R"({"errorCode":77,"errorMessage":"no"})"};
        });
        TalkTo("https://moderators");
    }
    // The engine holds the address of a member, so it has to let go before the members are
    // destroyed.
    ~PictalooServiceTest() override { Engine::Clock::Use(nullptr); }

    void TalkTo(const std::string& address) {
        Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"moderation":{"address":")" + address + R"("}}})");
        Start();
    }
    // The program starts, with what was kept.
    void Start() {
        // The old services go before the new ones are made. The folder, answers, requests and
        // heard are left alone, and so a test can see what survived the restart.
        ServiceLocator::Instance().Destroy();
        KGErrorRepository::Reset();
        Engine::Loop::Reset();
        // Makes a service of the type the member points to and stores it there too, so the fixture
        // and the locator share one object. After a restart the member points to the new one, and
        // analytics->events starts over.
        const auto add = [](auto& service) { return service = std::make_shared<std::decay_t<decltype(*service)>>(); };
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(add(db))
                                                    .Add<IUserService>(std::make_shared<UserService>())
                                                    .Add<IAnalyticsService>(add(analytics))
                                                    .Add<IPictalooService>(add(service)));
    }
    // What was asked until then.
    Texts After(int seconds) {
        // Sixty frames count as a second and five are spare. After(0) still runs 5 frames, enough
        // for a request to arrive; After(59) and After(1) together run 3545 + 65 = 3610, just past
        // a minute.
        for (int i = 0; i < seconds * 60 + 5; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(requests, {});
    }
    auto HearState() {
        // Calls are strung together, so the text shows their number and order as well: a seen
        // warning heard twice reads "CLEAR informed t1;CLEAR informed t1;".
        return [this](const StateData& state) {
            heard += state.state + (state.informed ? " informed " : " ") + state.incidentTag + ";";
        };
    }
    // Needs heard to be empty at the start, or the wait ends at once with older text.
    std::string Report(const std::string& id) {
        service->ReportUser(
            id, {"other", "Other", "he cheats"}, "", [this] { heard += "ok;"; },
            [this](int code) { heard += std::to_string(code) + ";"; });
        RunFramesUntil([this] { return !heard.empty(); });
        return std::exchange(heard, "");
    }

    static constexpr const char* kWarned =
        R"({"state":"WARNED","incidentTag":"t1","reasonId":"r","isInformed":false,"expireTimestamp":null})";
    const TemporaryFolder folder;
    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(1700000000).Ticks()};
    std::map<std::string, std::string> answers;
    Texts requests;
    std::string lastBody;
    std::string heard;
    std::shared_ptr<PersistencyService> db;
    std::shared_ptr<AnalyticsLog> analytics;
    std::shared_ptr<PictalooService> service;
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(PictalooServiceTest);

TEST_F(PictalooServiceTest, TheShippedServerTakesReports) {
    ZazaVediv::LocalBackend::Start();
    FakeBackend backend;
    for (const std::string& origin : {std::string(ZazaVediv::LocalBackend::kOrigin), backend.Url()}) {
        TalkTo(origin + "/moderation");
        EXPECT_EQ(Report("of " + origin), "ok;");
        EXPECT_EQ(Report(""), "10007;");
        service->GetUserState(HearState(), {});
        // The callback comes twice: at once with the state known so far, and again with the
        // server's answer.
        RunFramesUntil([this] { return heard == "CLEAR ;CLEAR ;"; });
        heard.clear();
    }
    // One request for each of the three calls in the second round. The refused report is among
    // them, so its code came from the server.
    EXPECT_EQ(backend.TakeRequests().size(), 3u);
}

TEST_F(PictalooServiceTest, NobodyIsReportedTwiceADay) {
    EXPECT_EQ(service->GetReportUserReasons().size(), 2u);
    EXPECT_EQ(Report("u2"), "77;");
    // A report that failed does not use up the day's chance.
    EXPECT_TRUE(service->CanReportUser("u2"));
    answers["/user/report"] = "{}";
    EXPECT_EQ(Report("u2"), "ok;");
    EXPECT_TRUE(lastBody.ends_with(
        R"("reportedUserId":"u2","reportingReasonId":"other","reportingReason":"he cheats","language":"en_US"})"))
        << lastBody;
    // Two reports were tried and one event was tracked: the failed one leaves none.
    EXPECT_EQ(analytics->events,
              Texts{"report_user_complaints reported_user_id=u2 reason_id=other other_details=he cheats"});
    // The time of the report has to survive the restart. A day is 86400 seconds, so at 86399 the
    // way is still closed and one second later it is open.
    Start();
    clock.Advance(86399);
    EXPECT_FALSE(service->CanReportUser("u2"));
    // Users and groups are remembered apart, even under the same id.
    EXPECT_TRUE(service->CanReportGroup("u2"));
    clock.Advance(1);
    EXPECT_TRUE(service->CanReportUser("u2"));
}

TEST_F(PictalooServiceTest, TheServerIsAskedAgainLaterAndLater) {
    const std::string path = "/user/get-state";
    service->GetUserState(HearState(), {R"({"a":[1]})"});
    EXPECT_EQ(After(0), Texts{path});
    service->GetUserState(nullptr, {});  // the question is on its way
    // The pauses grow from 60 to 300 to 600 seconds and stay there. Each round checks both sides
    // of the border: silence for pause - 1 seconds, then one request in the next.
    for (const int pause : {60, 300, 600, 600}) {
        EXPECT_EQ(After(pause - 1), Texts{}) << pause;
        EXPECT_EQ(After(1), Texts{path}) << pause;
    }
    // The second call came without a payload and joined the question under way, so the retries
    // still carry the first one's.
    EXPECT_TRUE(lastBody.ends_with(R"("payload":{"a":[1]}})")) << lastBody;
    EXPECT_TRUE(log.Contains("syncUserStateData failed. Will try again in 300 secs."));
    answers[path] = "{}";  // that says nothing
    // An object without a state counts as a failure: the callback stays silent and the next try
    // follows by itself.
    EXPECT_EQ(After(601), Texts{path});
    answers[path] = kWarned;
    EXPECT_EQ(After(601), Texts{path});
    EXPECT_EQ(heard, "CLEAR ;WARNED t1;");

    Start();
    answers.clear();
    service->GetUserState(HearState(), {});
    // Heard before a single frame has run, so this state comes from what was kept.
    EXPECT_EQ(heard, "CLEAR ;WARNED t1;WARNED t1;");
    EXPECT_EQ(After(61).size(), 2u);  // the pauses begin anew
}

TEST_F(PictalooServiceTest, AShownWarningIsConfirmedHoweverLongThatTakes) {
    answers["/user/get-state"] = kWarned;
    service->SetUserInformed({});  // of nothing
    service->GetUserState(nullptr, {});
    After(0);
    // The second call finds a confirmation already waiting, and one request goes out for both.
    for (int i = 0; i < 2; ++i) service->SetUserInformed({R"({"p":1})"});
    EXPECT_EQ(After(0), Texts{"/user/informed"});
    // Moved so that the retry's timestamp differs from the first try's: it must carry the time of
    // its own sending.
    clock.Advance(60);
    EXPECT_EQ(After(61), Texts{"/user/informed"});
    const std::string now = std::to_string(Engine::DateTime::UtcNow().UnixSeconds());
    EXPECT_TRUE(lastBody.starts_with(R"({"requestTimestamp":)" + now)) << lastBody;

    Start();
    // Nobody calls SetUserInformed after the restart. The waiting confirmation was kept with its
    // tag and payload and goes out by itself.
    EXPECT_EQ(After(0), Texts{"/user/informed"});
    EXPECT_TRUE(lastBody.ends_with(R"("incidentTag":"t1","payload":{"p":1}})")) << lastBody;
    service->GetUserState(HearState(), {});
    EXPECT_EQ(After(0), Texts{"/user/get-state"});
    // The server still says WARNED for t1, but a warning confirmed here is told as CLEAR, even
    // before the server has taken the confirmation.
    EXPECT_EQ(std::exchange(heard, ""), "CLEAR informed t1;CLEAR informed t1;") << "he has seen it";
    answers["/user/get-state"] = R"({"state":"MUTED","incidentTag":"t1","reasonId":"r"})";
    service->GetUserState(HearState(), {});
    EXPECT_EQ(After(0), Texts{"/user/get-state"});
    EXPECT_EQ(heard, "CLEAR informed t1;MUTED informed t1;") << "it lasts, and he knows";

    answers["/user/informed"] = R"({"incidentTag":"t1","previousState":"WARNED","newState":"CLEAR"})";
    EXPECT_EQ(After(61), Texts{"/user/informed"});
    // The two states come from the server's reply and the reason from the state fetched before.
    EXPECT_EQ(analytics->events,
              Texts{"report_user_state action_type=GET_INFORMED prev_state=WARNED new_state=CLEAR reason_id=r"});
    Start();
    // Once accepted, the confirmation is forgotten on disk too, or the restart would send it
    // again.
    EXPECT_EQ(After(1), Texts{});
}

TEST_F(PictalooServiceTest, ANewerSanctionStaysWhenAnOlderOneIsConfirmed) {
    const auto see = [this](const char* state) {
        answers["/user/get-state"] = state;
        service->GetUserState(nullptr, {});
        After(0);
    };
    // The confirmation of t1 is refused at first and still waits when t2 arrives. Its late success
    // must not put CLEAR in place of the mute.
    see(kWarned);
    service->SetUserInformed({});
    see(R"({"state":"MUTED","incidentTag":"t2"})");
    answers["/user/informed"] = R"({"incidentTag":"t1","previousState":"WARNED","newState":"CLEAR"})";
    EXPECT_EQ(After(61), Texts{"/user/informed"});
    service->GetUserState(HearState(), {});
    EXPECT_EQ(heard, "MUTED t2;");
}

TEST_F(PictalooServiceTest, OneGroupIsKnownAtATime) {
    service->SetGroupInformed("g1");
    EXPECT_TRUE(log.Contains("SetGroupInformed is called for group id:g1, but groupStateData is null."));
    answers["/group/get-state"] = kWarned;
    for (int i = 0; i < 2; ++i) {
        service->GetGroupState("g1", HearState());
        After(0);
    }
    // Two calls, two answers: unlike with a user, no CLEAR is told before the first answer of the
    // server.
    EXPECT_EQ(std::exchange(heard, ""), "WARNED t1;WARNED t1;");
    service->SetGroupInformed("g2");
    EXPECT_TRUE(log.Contains("but groupStateData is fetched for another group:g1"));
    // A confirmation for a group other than the known one is dropped, not stored for later.
    EXPECT_EQ(After(0), Texts{});
    service->SetGroupInformed("g1");
    EXPECT_EQ(After(0), Texts{"/group/informed"});

    answers["/group/get-state"] = R"({"state":"MUTED","incidentTag":"t2"})";
    service->GetGroupState("g2", HearState());
    EXPECT_EQ(After(0), Texts{"/group/get-state"});
    EXPECT_EQ(std::exchange(heard, ""), "MUTED t2;");

    // What the server says of the first one at last does not count for the second.
    answers["/group/informed"] = R"({"incidentTag":"t1","previousState":"WARNED","newState":"CLEAR"})";
    EXPECT_EQ(After(61), Texts{"/group/informed"});
    service->GetGroupState("g2", HearState());
    // No frame has run since the question, so this is the state held for g2.
    EXPECT_EQ(heard, "MUTED t2;");
}
