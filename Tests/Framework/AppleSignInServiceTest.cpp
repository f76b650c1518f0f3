/*
 * Signs a player in through a scripted phone account and asks a fake backend about account
 * transfers, on a clock that stands still until a test moves it. Start builds the services anew
 * over the same folder, so a second call plays a restart of the program. Callbacks and events
 * append short words to one string, heard, which Login and Transfers return and empty, so a test
 * compares both what happened and in which order. TalkTo must come before Transfers, since it
 * writes the server's address and then starts the services.
 */
#include "Framework/Services/SocialNetwork/AppleSignIn/AppleSignInService.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/StringExtensions.h"
#include "Framework/Services/User/UserService.h"
#include "LocalBackend/LocalBackend.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;
using Engine::PhoneAccount;
using Texts = std::vector<std::string>;

namespace {

class AppleSignInServiceTest : public testing::Test {
  protected:
    // The clock and the folder are put in place first, because the services that Start builds
    // later take their time and their files from them.
    AppleSignInServiceTest() {
        Engine::Clock::Use(&clock);
        Engine::Folders::KeepAllIn(folder.Path());
        ContextBuilder::Create().BeginContext("ctx/common").PutData("appid", "app");
        Logger::Global().SetLevel(LogLevel::Trace);
        ZazaVediv::LocalBackend::Start();
    }
    // The global clock points at a member that is about to go, so the pointer has to be taken back
    // here.
    ~AppleSignInServiceTest() override { Engine::Clock::Use(nullptr); }

    // Neither text is escaped, so a quote or a backslash in them would spoil the JSON. The file is
    // written before Start, so that the new services find it.
    void TalkTo(const std::string& address, const std::string& secret = "SECRET") {
        Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"accountTransfer":{"address":")" + address +
                                                          R"(","secret":")" + secret + R"("}}})");
        Start();
    }
    // The program starts, with what was kept.
    void Start() {
        // At the first start there is no db yet. Later the old one must write its data before it
        // is replaced, or the new one would not find the token and the user of the run before.
        if (db) db->PersistData();
        ServiceLocator::Instance().Destroy();
        Engine::Loop::Reset();
        // Makes a new object of the type that the member points to, keeps it in the member and
        // returns a copy of the pointer for the batch. The tests and the locator thus hold the
        // same service.
        const auto add = [](auto& service) { return service = std::make_shared<std::decay_t<decltype(*service)>>(); };
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IPersistencyService>(add(db))
                                                    .Add<IUserService>(std::make_shared<UserService>())
                                                    .Add<IAppleSignInService>(add(service)));
        // The service is a new object at each start, so it needs its listeners again. They are
        // added before Initialize, so that nothing raised in there is missed.
        service->OnLoggedIn.Subscribe(nullptr, [this](auto&) { heard += "in;"; }).Keep();
        service->OnLoggedOut.Subscribe(nullptr, [this] { heard += "out;"; }).Keep();
        service->OnCredentialsRevoked.Subscribe(nullptr, [this] { heard += "revoked;"; }).Keep();
        const auto hearError = [this](AppleSignInErrors, const std::string& text) { heard += text + ";"; };
        service->OnError.Subscribe(nullptr, hearError).Keep();
        service->Initialize();
    }
    std::string Login() {
        service->Login([this] { heard += "yes;"; },
                       [this](bool isCancelled) { heard += isCancelled ? "cancelled;" : "no;"; });
        // Five frames give the answers time to arrive. If neither callback has run by then,
        // neither "yes;" nor "no;" is in the result.
        for (int i = 0; i < 5; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(heard, "");
    }
    // Lists the transfers as "old1>new1 COMPLETED;" and closes with "end". An empty list gives a
    // bare "end", which tells it from an answer that is still to come.
    std::string Transfers(bool complete = false) {
        const auto tell = [this](const std::vector<SIWATransfer>& transfers) {
            for (const auto& each : transfers) heard += each.oldSIWAId + ">" + each.newSIWAId + " " + each.status + ";";
            heard += "end";
        };
        // This assigns where the others append, so the text is exactly "error", as the condition
        // below wants it.
        const auto fail = [this] { heard = "error"; };
        complete ? service->CompleteSIWATransfersForUser(tell, fail) : service->GetSIWATransfersForUser(tell, fail);
        RunFramesUntil([&] { return heard == "error" || heard.ends_with("end"); });
        return std::exchange(heard, "");
    }
    // Gives the target of each request since the last call, followed by its Authorization header
    // if it has one, as in "/get-transfers-for-user Bearer h.x.t0k3n".
    Texts Requests() {
        Texts paths;
        for (const auto& request : backend.TakeRequests()) {
            const auto token = request.headers.find("Authorization");
            paths.push_back(request.target + (token == request.headers.end() ? "" : " " + token->second));
        }
        return paths;
    }
    // As servers write it: in the alphabet for addresses, unpadded.
    static std::string TokenUntil(int64_t exp) {
        // The odd aud makes the two alphabets differ. With an exp of ten digits the characters "?>
        // fill one group of three bytes, which is Ij8+ in ordinary Base64 and Ij8- in an address.
        // The payload has 31 bytes, so padding would be due as well.
        const std::string payload = R"({"exp":)" + std::to_string(exp) + R"(,"aud":"?>?>"})";
        // The ending t0k3n is a mark: it is searched for in the stored data and in the log, where
        // it must not turn up.
        return "h." + StringExtensions::Base64ToUrl(StringExtensions::ToBase64(payload)) + ".t0k3n";
    }

    static constexpr int64_t kNow = 1700000000;
    const TemporaryFolder folder;
    // Not const, because a test advances it to the second in which a token expires.
    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(kNow).Ticks()};
    FakeBackend backend;
    std::shared_ptr<PersistencyService> db;
    std::shared_ptr<AppleSignInService> service;
    std::string heard;
    const LogWatch log;
};

}  // namespace

TEST_F(AppleSignInServiceTest, ThePlayerIsAskedOnlyWhenHisPhoneDoesNotKnowHim) {
    Start();
    EXPECT_EQ(Login(), "no;The authorization attempt failed for an unknown reason;");  // a desktop knows nobody

    PhoneAccount::Answer quick, asked;
    PhoneAccount::script.isSupported = true;
    // Both answers are captured by reference, so a test can change them between two logins without
    // another start.
    PhoneAccount::script.login = [&](const PhoneAccount::Request& request) {
        PhoneAccount::Answer answer = request.asksOwner ? asked : quick;
        // An answer without a state gets that of the request and so belongs to it. A state that
        // the test has set stays, which makes an answer to some other question.
        if (answer.credential && answer.credential->state.empty()) answer.credential->state = request.state;
        heard += request.asksOwner ? "ask;" : "quick;";
        return answer;
    };
    Start();
    // Code 1001 without a failure reason counts as the player's own refusal, so he is not asked a
    // second time.
    quick.error = {1001, "com.apple.AuthenticationServices.AuthorizationError", "", ""};
    EXPECT_EQ(Login(), "quick;cancelled;The user canceled the authorization attempt;");
    // With a failure reason the same code means that the quick way found nothing, and now the
    // owner is asked.
    quick.error.failureReason = "nothing is stored";
    asked.error = {1004};
    EXPECT_EQ(Login(), "quick;ask;no;The authorization attempt failed;");
    asked.credential = {.userId = "a1", .email = "a@b.c", .givenName = "Ada", .familyName = "L"};
    // The quick answer still fails as before, so the credential comes from the second question.
    // The callback runs before the event, and the order of "yes;" and "in;" pins that.
    EXPECT_EQ(Login(), "quick;ask;yes;in;");
    EXPECT_EQ(service->GetMe()->name, "Ada  L");
    EXPECT_TRUE(service->IsBound());
    // The state does not match the request. The answer is dropped without a callback or an event,
    // and a1 stays signed in.
    quick.credential = {.userId = "evil", .state = "of another question"};
    EXPECT_EQ(Login(), "quick;");
    EXPECT_EQ(service->GetMe()->userId, "a1");

    Start();
    EXPECT_TRUE(service->IsBound());
    // This is the third service of this test, yet one "revoked;" is heard: those of the earlier
    // starts must not react any more.
    PhoneAccount::OnRevoked.Raise();
    EXPECT_EQ(std::exchange(heard, ""), "revoked;");
    EXPECT_FALSE(service->IsBound());
}

TEST_F(AppleSignInServiceTest, TheShippedServerMovesNobody) {
    // The same calls go to the local backend directly and then to the fake one, for which no
    // answers were set. Both must return an empty list.
    for (const std::string& origin : {std::string(ZazaVediv::LocalBackend::kOrigin), backend.Url()}) {
        TalkTo(origin + "/transfer");
        EXPECT_EQ(Transfers(), "end");
        EXPECT_EQ(Transfers(true), "end");
    }
    // The fake backend sees one call for each of the two questions. The token was fetched from the
    // first origin and outlives the restart, so there is no further /authenticate.
    EXPECT_EQ(Requests().size(), 2u);  // the first token is still good
}

TEST_F(AppleSignInServiceTest, ATokenIsKeptSealedUntilItExpires) {
    TalkTo(backend.Url());
    // The first token ends 100 seconds after the start of the clock, the second 1000 seconds after
    // it.
    const std::string token = TokenUntil(kNow + 100), later = TokenUntil(kNow + 1000);
    backend.Answer("/authenticate", {.body = R"({"status":"ok","token":")" + token + R"("})"});
    backend.Answer(
        "/get-transfers-for-user",
        {.body =
             R"({"responseTimestamp":1700000000,"status":"ok","header":"ZmI1NGM1YjBmNDM5MzU0OTc0NWRiNTliZjg3ZDM0MjM=",)"
             R"("transfers":[{"oldSIWAId":"old1","newSIWAId":"new1","status":"COMPLETED"}]})"});
    const std::string call = "/get-transfers-for-user Bearer ";
    EXPECT_EQ(Transfers(), "old1>new1 COMPLETED;end");
    EXPECT_EQ(Requests(), (Texts{"/authenticate", call + token}));
    // The restart drops what the service had in memory. That the next call goes out without
    // /authenticate shows that the token came from the stored data.
    Start();
    EXPECT_EQ(Transfers(), "old1>new1 COMPLETED;end");
    EXPECT_EQ(Requests(), Texts{call + token});
    EXPECT_EQ(db->GetString("PublisherMigrationAuthToken").find("t0k3n"), std::string::npos);

    // The clock now shows exactly the token's exp, 1700000100. A token counts as expired from that
    // second on, not from the one after it.
    clock.Advance(100);
    backend.Answer("/authenticate", {.body = R"({"status":"ok","token":")" + later + R"("})"});
    EXPECT_EQ(Transfers(), "old1>new1 COMPLETED;end");
    EXPECT_EQ(Requests(), (Texts{"/authenticate", call + later}));
    // The log does tell of the call, so the missing token in the next check means something.
    EXPECT_TRUE(log.Contains("/authenticate"));
    EXPECT_FALSE(log.Contains("t0k3n"));
}

TEST_F(AppleSignInServiceTest, WhatIsNotProvedIsNotTaken) {
    TalkTo(backend.Url());
    backend.Answer("/authenticate", {.body = "{}", .status = 500});
    EXPECT_EQ(Transfers(), "error");
    // No expiry can be read from "a.b", so the token is used for the call at hand and not kept.
    backend.Answer("/authenticate", {.body = R"({"token":"a.b"})"});
    backend.Answer("/complete-for-user", {.body = R"({"responseTimestamp":7,"header":"x","transfers":null})"});
    EXPECT_EQ(Transfers(true), "error");
    EXPECT_EQ(Transfers(true), "error");  // such a token serves once
    // One request for the failed login, then /authenticate and /complete-for-user twice: 1 + 2 + 2
    // = 5.
    EXPECT_EQ(Requests().size(), 5u);
}
