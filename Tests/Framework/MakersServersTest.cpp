/*
 * Runs the service clients against a fake backend and checks what they send, what they tell their
 * callers and what they keep. The fixture points each server address at the one backend, so a test
 * tells the servers apart by path. A call gives its answer to handlers that append to one shared
 * text; Heard runs frames until enough answers are there and then empties it, while Requests
 * empties the backend's list of calls. Start stands for a new start of the program: the services
 * are made anew, but what was stored before is still found.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Reachability.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/Awaitable.h"
#include "Framework/Core/Network/UnifiedRest/URApiAdapter.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/Threading/FrameControlledTaskManager.h"
#include "Framework/Services/Instruments/InstrumentsService.h"
#include "Framework/Services/MakersServers/KQX7ParamManager.h"
#include "Framework/Services/PlayerId/QidService.h"
#include "Framework/Services/PublicApi/QApiRecords.h"
#include "Framework/Services/PublicApi/QApiService.h"
#include "Framework/Services/PurchaseScreening/KIAPService.h"
#include "Framework/Services/Requirements/Requirements.h"
#include "Framework/Services/ServerTime/ServerTime.h"
#include "Framework/Services/TokenProxy/QX7ProxyService.h"
#include "Framework/Services/User/UserService.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestServices.h"

using namespace ZazaVediv::Framework;

namespace {

using Texts = std::vector<std::string>;

// The clients of the maker's servers, with a backend that answers as the test says.
class MakersServersTest : public testing::Test {
  protected:
    // The settings file and the context must be complete before Start, because the services made
    // there find their addresses and the app id in them.
    MakersServersTest() {
        Engine::Clock::Use(&clock);
        Engine::Folders::KeepAllIn(folder.Path());
        std::string servers;
        for (const char* name : {"publicApi", "tokenProxy", "instruments", "instrumentsTime", "worldTime"}) {
            servers +=
                std::string(servers.empty() ? "" : ",") + "\"" + name + R"(":{"address":")" + backend.Url() + "\"}";
        }
        Engine::ReplaceFile(folder / "settings.json", R"({"servers":{)" + servers + "}}");
        // The blanks around the app id are meant: the tests expect it as 1234567 in headers,
        // payloads and GetQAppId.
        ContextBuilder::Create()
            .BeginContext("ctx/common")
            .PutData("appid", "app")
            .EndContext()
            .BeginContext("ctx/qx7")
            .PutData("TarvoAppId", " 1234567 ");
        Start();
    }
    // The clock is a field of the fixture, so the global pointer to it has to go before the field
    // dies.
    ~MakersServersTest() override { Engine::Clock::Use(nullptr); }

    // The program starts, with what was kept.
    void Start() {
        ServiceLocator::Instance().Destroy();
        Engine::Loop::Reset();
        // With Reachability::None a request fails without being sent, so a start puts the network
        // back.
        Engine::SetReachability(Engine::Reachability::Local);
        URApiAdapter::Shared().FlushInMemoryCache();
        FrameControlledTaskManager::GlobalInstance().Clear();
        // Makes a new object of the type the field points to and puts it both into the field and
        // into the locator, so a test can look into the very service that the others use. The
        // object of the last start is let go by the field.
        const auto add = [](auto& service) { return service = std::make_shared<std::decay_t<decltype(*service)>>(); };
        // The settings are loaded on their own first, so that the user id is stored before
        // UserService is made. Otherwise it would make up an id, and the replies for u1 would not
        // fit.
        ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IPersistencyService>(add(db)));
        db->SetString("userService_UserId", "u1");
        ServiceLocator::Instance().LoadServices(ServiceBatch()
                                                    .Add<IUserService>(std::make_shared<UserService>())
                                                    .Add<IAnalyticsService>(add(analytics))
                                                    .Add<IQApiService>(add(api))
                                                    .Add<IQidService>(add(qids))
                                                    .Add<IQX7ProxyService>(add(proxy))
                                                    .Add<IInstrumentsService>(add(instruments))
                                                    .Add<IKIAPService>(add(screening)));
    }

    // Handlers that write down what they hear.
    auto Hear(const std::string& what) {
        // Takes whatever arguments the caller passes, so it serves as a success handler as well as
        // a failure handler.
        return [this, what](const auto&...) { heard += what + ";"; };
    }
    auto HearQid() {
        return [this](const std::string& qid) { heard += qid + ";"; };
    }
    auto HearToken() {
        return [this](const auto& token) { heard += token.GetAuthorizationHeaderValue() + ";"; };
    }
    // All that is heard until that many answers have come.
    std::string Heard(int answers = 1) {
        // Each handler ends its entry with one semicolon, so counting them counts the answers. The
        // three frames after that give a surplus answer the chance to show up and spoil the
        // comparison.
        RunFramesUntil([&] { return std::ranges::count(heard, ';') >= answers; });
        for (int i = 0; i < 3; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(heard, "");
    }
    // The paths that were asked for since the last call.
    Texts Requests() {
        Texts paths;
        for (const auto& request : backend.TakeRequests()) paths.push_back(request.target);
        return paths;
    }

    const TemporaryFolder folder;
    // The time stands still at 1700000000 seconds until a test advances it, and the token request
    // carries the same number as its timestamp.
    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(1700000000).Ticks()};
    FakeBackend backend;
    LogWatch log;
    std::shared_ptr<PersistencyService> db;
    std::shared_ptr<AnalyticsLog> analytics;
    std::shared_ptr<QApiService> api;
    std::shared_ptr<QidService> qids;
    std::shared_ptr<QX7ProxyService> proxy;
    std::shared_ptr<InstrumentsService> instruments;
    std::shared_ptr<KIAPService> screening;
    std::string heard;
};

}  // namespace

PROCESS_EACH(MakersServersTest);

TEST_F(MakersServersTest, TheFirstGoodLocationStands) {
    const auto hear = [this](const QGetLocationResponse& reply) { heard += reply.countryCode + ";"; };
    // The body would be readable, but a status of 201 counts as a failure, and nothing is kept of
    // it.
    backend.Answer("/location/ip", {.body = R"({"countryCode":"US"})", .status = 201});
    api->GetLocation(hear, Hear("fail"));
    EXPECT_EQ(Heard(), "fail;");
    // A null city and an unknown member are no hindrance.
    backend.Answer("/location/ip", {.body = R"({"countryCode":"DE","city":null,"isEU":true,"new":{}})"});
    api->GetLocation(hear, Hear("fail"));
    EXPECT_EQ(Heard(), "DE;");
    // Index 0 is the request that was answered with 201.
    const auto sent = backend.TakeRequests().at(1);
    EXPECT_EQ(sent.target, "/location/ip");
    EXPECT_FALSE(sent.headers.contains("Authorization"));
    api->GetLocationInsistent(hear, Hear("fail"));
    api->GetLocationInsistent(nullptr, nullptr);  // nobody needs to listen
    // Compares without running a frame: the kept location is told inside the call, and no request
    // follows.
    EXPECT_EQ(heard, "DE;");
    EXPECT_EQ(Requests(), Texts{});
}

TEST_F(MakersServersTest, WhatIsToldOfAPlayerTravelsAsTheServersExpect) {
    const QJwtToken token("t0k3n", KDateTime::UtcNow());
    const auto hear = [this](const QPutMessagingChannelEmailResponse& reply) {
        heard += std::to_string(reply.data->qid) + ";";
    };
    const std::string channel = "/messaging/v1/app/1234567/channel/email/id/987";
    const auto write = [&](const std::string& qid) {
        // The two empty members are left out of the body, which holds the email and the locale
        // alone.
        api->PutMessagingChannelEmail("1234567", qid, {"a@b.c", "en_US", {}, {}}, token, hear, Hear("fail"));
        return Heard();
    };
    backend.Answer(channel, {.body = R"({"status_code":0,"data":{"qid":987}})"});
    EXPECT_EQ(write("987"), "987;");
    const auto sent = backend.TakeRequests().at(0);
    EXPECT_EQ(sent.method + sent.target, "PUT" + channel);
    EXPECT_EQ(sent.headers.at("app-id") + sent.headers.at("auth-type"), "1234567app");
    // The prefix is put on by the client; the token itself was given without it.
    EXPECT_EQ(sent.headers.at("Authorization"), "JWT.t0k3n");
    EXPECT_EQ(sent.body, R"({"email":"a@b.c","locale":"en_US"})");
    // The HTTP status is good and the data is there, but a status_code other than 0 makes the
    // answer a failure.
    backend.Answer(channel, {.body = R"({"status_code":1,"error_data":{"code":4,"msg":"no"},"data":{"qid":987}})"});
    EXPECT_EQ(write("987"), "fail;");
    EXPECT_EQ(Requests().size(), 1u);
    // An empty player id would give a path without an id, so the call fails before a request is
    // sent.
    EXPECT_EQ(write(""), "fail;");
    EXPECT_EQ(Requests(), Texts{});

    const auto hearSuccess = [this](const QPostTrackLogEncryptAssociateResponse& reply) {
        heard += reply.success ? "kept;" : "refused;";
    };
    // The body is a bare word, read without regard to case and surrounding blanks. Another body,
    // such as 1, is still an answer, with success being false, and not a failure.
    for (const auto& [body, outcome] : std::map<std::string, std::string>{{" TRUE ", "kept;"}, {"1", "refused;"}}) {
        backend.Answer("/track/logEncryptAssociate", {.body = body});
        api->PostLogEncryptAssociate({}, token, hearSuccess, Hear("fail"));
        EXPECT_EQ(Heard(), outcome);
    }
    backend.Answer("/track/events", {.body = R"({"batches":1})"});
    // Fields that were not set travel as empty texts or 0 instead of being left out, unlike in the
    // email request. The first record of a batch has the index 1.
    api->PostTrackEvents({{{"b1", {{.firstName = "Ada"}}}}, "987", "3"}, token, Hear("ok"), Hear("fail"));
    EXPECT_EQ(Heard(), "ok;");
    EXPECT_EQ(backend.TakeRequests().back().body,
              R"({"batches":[{"batchUuid":"b1","records":[{"qtrackEvent":"demographic.player_demographics.1.0.0",)"
              R"("index":1,"firstName":"Ada","lastName":"","country":"","email":"","locale":"","channel":"",)"
              R"("clientDeviceTs":0}]}],"playerId":"987","clientId":"3"})");
}

TEST_F(MakersServersTest, ThePlayersIdIsAskedForOnce) {
    // Each reply lacks a usable text at u1 and then 18: the wrong network, the wrong user, a
    // number, nothing at all, an array, no JSON, an empty text, and a text where an object should
    // be. Each pass must send a request of its own, so a failure is not remembered.
    for (const char* reply : {R"({"u1":{"50":"x"}})", R"({"u2":{"18":"1"}})", R"({"u1":{"18":7}})", "{}", "[]",
                              "<html>", R"({"u1":{"18":""}})", R"({"u1":"987"})"}) {
        backend.Answer("/qids/map", {.body = reply});
        qids->Get(HearQid(), Hear("fail"));
        EXPECT_EQ(Heard(), "fail;") << reply;
        EXPECT_EQ(Requests().size(), 1u) << reply;
    }
    // Who asks again from inside the answer starts anew.
    qids->Get(HearQid(), [this] { qids->Get(HearQid(), Hear("fail again")); });
    // The outer handler writes nothing, so one entry is heard. The two requests show that the
    // inner call did not join the one that was just ending.
    EXPECT_EQ(Heard(), "fail again;");
    EXPECT_EQ(Requests().size(), 2u);
    EXPECT_FALSE(db->HasKey("tarvo_qid"));

    backend.Answer("/qids/map", {.body = R"({"u1":{"50":"x","18":"987"}})"});
    // Both calls come before a frame runs, so they share one request and are answered in the order
    // in which they asked.
    qids->Get([this](const std::string& qid) { heard += "first " + qid + ";"; }, Hear("fail"));
    qids->Get(HearQid(), Hear("fail"));
    EXPECT_EQ(Heard(2), "first 987;987;");
    const auto requests = backend.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].body, R"({"fromNetwork":50,"uids":["u1"]})");
    EXPECT_EQ(analytics->events, Texts{"link_id type=tarvo_qid linked_id=987"});

    // After the restart the id is known from the settings, and the link is not reported a second
    // time.
    Start();
    auto qid = Awaitable<std::string>([&](auto onSuccess, auto onFail) { qids->Get(onSuccess, onFail); });
    EXPECT_EQ(qid.get(), "987");
    EXPECT_EQ(analytics->events, Texts{});
}

TEST_F(MakersServersTest, TokensAreSharedAndSealedAndLastADay) {
    // At this level the log takes the finest messages too, so the last check of this test covers
    // them when it looks for the secret.
    Logger::Global().SetLevel(LogLevel::Trace);
    backend.Answer("/get-auth-token", {.status = 500});
    // The second caller joins the request of the first, and a failure reaches both.
    proxy->GetQJwtToken(HearToken(), Hear("fail"));
    proxy->GetQJwtToken(HearToken(), Hear("fail"));
    EXPECT_EQ(Heard(2), "fail;fail;");
    EXPECT_EQ(Requests(), Texts{"/get-auth-token"});

    backend.Answer("/get-auth-token", {.body = R"({"status":"ok","authToken":"s3cr3t-k"})"});
    backend.Answer("/get-integration-auth-token", {.body = R"({"integrationAuthToken":"JWT.s3cr3t-q"})"});
    // The second kind of token is bought with the first, which travels as its Authorization
    // header. So the caller who asked second is answered first, and three callers cost two
    // requests.
    proxy->GetQJwtToken(HearToken(), Hear("fail"));
    proxy->GetKJwtToken(HearToken(), Hear("fail"));
    proxy->GetQJwtToken(HearToken(), Hear("fail"));
    EXPECT_EQ(Heard(3), "Bearer s3cr3t-k;JWT.s3cr3t-q;JWT.s3cr3t-q;");
    const auto requests = backend.TakeRequests();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].body, R"({"requestTimestamp":1700000000,"appId":"app","appVersion":"1.0.0","userId":"u1",)"
                                R"("platform":"android","sdkVersion":"1.4.0","target":["generic"]})");
    EXPECT_EQ(requests[1].headers.at("Authorization"), "Bearer s3cr3t-k");
    EXPECT_TRUE(requests[1].body.ends_with(R"("payload":{"appId":"1234567","networkId":"50"}})"));

    Start();
    // A day is 86400 seconds. At exactly that age both tokens still hold and are told at once,
    // without a frame; one second later the token is fetched anew.
    clock.Advance(86400);
    proxy->GetKJwtToken(HearToken(), Hear("fail"));
    proxy->GetQJwtToken(HearToken(), Hear("fail"));
    EXPECT_EQ(std::exchange(heard, ""), "Bearer s3cr3t-k;JWT.s3cr3t-q;");
    clock.Advance(1);
    backend.Answer("/get-auth-token", {.body = R"({"authToken":"new"})"});
    proxy->GetKJwtToken(HearToken(), Hear("fail"));
    EXPECT_EQ(Heard(), "Bearer new;");
    EXPECT_EQ(Requests(), Texts{"/get-auth-token"});

    // The tokens outlive a restart in the settings, but what lies there must not show them as
    // plain text.
    for (const char* key : {"KJWT_TOKEN_KEY_generic", "QJWT_TOKEN_KEY_generic"}) {
        EXPECT_TRUE(db->HasKey(key));
        EXPECT_EQ(db->GetString(key).find("s3cr3t"), std::string::npos);
    }
    EXPECT_FALSE(log.Contains("s3cr3t"));
}

TEST_F(MakersServersTest, TokensAreFetchedAheadUntilSomebodyAsks) {
    // With such an address every attempt fails by the next frame.
    Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"tokenProxy":{"address":"http://["}}})");
    // Holds the numbers of the passes in which a fetch failed.
    std::vector<int> attempts;
    const auto run = [&](int from, int to) {
        for (int pass = from; pass <= to; ++pass) {
            // Cleared in each pass, so that a message found below belongs to this pass.
            log.lines.clear();
            FrameControlledTaskManager::GlobalInstance().Update();
            Engine::Loop::RunFrame(false);
            if (log.Contains("Cannot get KJWT token")) attempts.push_back(pass);
        }
    };
    run(1, 1100);
    // The first attempt comes at pass 30, and the waits after it grow: 75, 120, 225 and 600
    // passes.
    EXPECT_EQ(attempts, (std::vector{30, 105, 225, 450, 1050}));
    proxy->GetKJwtToken(HearToken(), Hear("fail"));
    EXPECT_EQ(Heard(), "fail;");
    // With another wait of 600 the next attempt would fall on pass 1650, well inside this run. The
    // count stays at 5 because a caller has asked in the meantime. The failure of that call itself
    // is not counted, as it happens outside of run.
    run(1101, 2400);
    EXPECT_EQ(attempts.size(), 5u);
}

TEST_F(MakersServersTest, ScreeningTellsWhoMayBuy) {
    // The exclamation mark says that loot boxes are blocked, so "may!" means that buying is
    // allowed and loot boxes are not.
    const auto hear = [this](const ScreenData& data) {
        heard += std::string(data.IsIAPBlocked() ? "may not" : "may") + (data.IsLootBoxBlocked() ? "!;" : ";");
    };
    const auto screen = [&] {
        screening->Screen(hear, Hear("fail"));
        return Heard();
    };
    // The player id comes first: without it the screening fails before the screening server
    // matters.
    backend.Answer("/qids/map", {.status = 500});
    EXPECT_EQ(screen(), "fail;");
    backend.Answer("/qids/map", {.body = R"({"u1":{"18":"987"}})"});
    backend.Answer("/get-auth-token", {.body = R"({"authToken":"kt"})"});
    backend.Answer("/iap/screen", {.body = R"({"status":"error"})"});
    EXPECT_EQ(screen(), "fail;");

    // The kept number is a set of bits, 1 for IAP and 2 for LOOTBOX, so both give 3; the unknown X
    // adds nothing. If the result is not exactly "allowed", both are blocked whatever the bits
    // say: "blocked" with IAP keeps 1 and still tells "may not!". "Allowed" with a capital letter
    // counts as blocked as well.
    const struct {
        const char* reply;
        const char* outcome;
        const char* kept;
        const char* report;
    } cases[] = {
        {R"("blocked","blockedFeatures":["IAP"])", "may not!;", R"({"allowed":false,"blockingFeatures":1})", "blocked"},
        {R"("Allowed")", "may not!;", R"({"allowed":false,"blockingFeatures":0})", "blocked"},
        {R"("allowed","blockedFeatures":["IAP","LOOTBOX"])", "may not!;", R"({"allowed":true,"blockingFeatures":3})",
         "enabled"},
        {R"("allowed","blockedFeatures":["LOOTBOX","X"])", "may!;", R"({"allowed":true,"blockingFeatures":2})",
         "enabled"},
        {R"("allowed","blockedFeatures":[])", "may;", R"({"allowed":true,"blockingFeatures":0})", "enabled"},
    };
    for (const auto& each : cases) {
        // Without a new start the answer of the case before would stand, and the new reply would
        // not be asked for.
        Start();
        backend.Answer("/iap/screen", {.body = R"({"status":"ok","screenResult":)" + std::string(each.reply) + "}"});
        EXPECT_EQ(screen(), each.outcome) << each.reply;
        EXPECT_EQ(db->GetString("IAPServiceScreenData"), each.kept);
        // The report follows the result and not the features: the third case is reported as
        // enabled although buying is blocked.
        EXPECT_EQ(analytics->events, Texts{std::string("ofac_iap_status type=") + each.report});
    }
    const auto sent = backend.TakeRequests().back();
    EXPECT_EQ(sent.headers.at("Authorization"), "Bearer kt");
    EXPECT_TRUE(sent.body.ends_with(R"("payload":{"appId":"1234567","networkId":"50","qid":"987"}})"));

    // A good answer stands for this run, and for others while the server has none.
    EXPECT_EQ(screen(), "may;");
    EXPECT_EQ(Requests(), Texts{});
    Start();
    // The kept answer steps in, yet it does not count as the answer of this run. So each call asks
    // the server again, which gives one request per pass.
    for (const FakeBackend::Reply& reply : {FakeBackend::Reply{.body = R"({"status":"error"})"}, {.status = 500}}) {
        backend.Answer("/iap/screen", reply);
        EXPECT_EQ(screen(), "may;");
        EXPECT_EQ(Requests(), Texts{"/iap/screen"});
    }
    // Falling back on the kept answer reports nothing; the fresh answers above each sent one
    // event.
    EXPECT_EQ(analytics->events, Texts{});
    // With the kept answer gone, the same status of 500 becomes a failure.
    screening->FlushPersistentData();
    EXPECT_EQ(screen(), "fail;");

    // Throws away the request of the last call, so that the check at the end sees new ones only.
    Requests();
    Engine::ReplaceFile(folder / "settings.json", R"({"servers":{"tokenProxy":{"address":""}}})");
    EXPECT_EQ(screen(), "may;") << "there is nobody to ask";
    EXPECT_EQ(Requests(), Texts{});
}

TEST_F(MakersServersTest, InstrumentsTellHowTheDeviceIsSeen) {
    const auto hear = [this](const std::string& ip, const std::string& country, const std::string& location) {
        heard += ip + " " + country + " " + location + ";";
    };
    const struct {
        const char* reply;
        const char* outcome;
    } cases[] = {
        {R"({"ipAddress":"1.2.3.4","country":"US","city":"X","location":"CA"})", "1.2.3.4 US CA;"},
        {R"({"ipAddress":"","country":"US","location":"CA"})", "fail;"},
        {"<html>", "fail;"},
    };
    for (const auto& each : cases) {
        backend.Answer("/ipAndLocation", {.body = each.reply});
        instruments->GetPublicIpAndLocation(hear, Hear("fail"));
        EXPECT_EQ(Heard(), each.outcome);
    }
    backend.Answer("/ip", {.body = R"({"ipAddress":"1.2.3.4"})"});
    // HearQid serves here because it writes down whatever text it is given.
    instruments->GetPublicIp(HearQid(), Hear("fail"));
    EXPECT_EQ(Heard(), "1.2.3.4;");
    backend.Answer("/", {.body = R"({"responseTimestamp":1700000000})"});
    instruments->GetServerTimestamp([this](int64_t time) { heard += std::to_string(time) + ";"; }, Hear("fail"));
    EXPECT_EQ(Heard(), "1700000000;");
}

TEST_F(MakersServersTest, APublicClockTellsTheTime) {
    const auto ask = [this] {
        // The ServerTime object is gone when this statement ends, before Heard runs the frames.
        // The answer must therefore reach its handler without it.
        ServerTime().Connect([this](Engine::DateTime time) { heard += time.ToIso() + ";"; }, Hear("fail"));
        return Heard();
    };
    // The first six spellings name the same minute, and a month and day in numbers are read with
    // the month first. Words after the time, a day that does not exist such as February 30, a
    // missing member and a page that is no JSON fail. So does a good body under a status of 503.
    const struct {
        FakeBackend::Reply reply;
        const char* outcome;
    } cases[] = {
        {{.body = R"({"DateTime_24HR":"2024-03-31 13:05:00"})"}, "2024-03-31T13:05:00;"},
        {{.body = R"({"DateTime_24HR":"03/31/2024 13:05:00"})"}, "2024-03-31T13:05:00;"},
        {{.body = R"({"DateTime_24HR":"3/31/2024 1:05:00 PM"})"}, "2024-03-31T13:05:00;"},
        {{.body = R"({"DateTime_24HR":"Sunday, 31 March 2024 13:05"})"}, "2024-03-31T13:05:00;"},
        {{.body = R"({"DateTime_24HR":"Sun, 31 Mar 2024 13:05:00 GMT"})"}, "2024-03-31T13:05:00;"},
        {{.body = R"({"DateTime_24HR":"March 31, 2024 1:05 PM"})"}, "2024-03-31T13:05:00;"},
        {{.body = R"({"DateTime_24HR":"3/31/2024 13:05:00 or so"})"}, "fail;"},
        {{.body = R"({"DateTime_24HR":"2/30/2024"})"}, "fail;"},
        {{.body = "{}"}, "fail;"},
        {{.body = "<html>"}, "fail;"},
        {{.body = R"({"DateTime_24HR":"2024-03-31 13:05:00"})", .status = 503}, "fail;"},
    };
    for (const auto& each : cases) {
        backend.Answer("/handlers/GetData.ashx", each.reply);
        EXPECT_EQ(ask(), each.outcome) << each.reply.body;
    }
    // One request for each case: a failure is not tried again.
    EXPECT_EQ(Requests().size(), std::size(cases));
    backend.Answer("/clock", {.body = cases[0].reply.body});
    // The address and the body of the request can be given by the caller in place of the
    // configured ones.
    ServerTime().Connect(Hear("ok"), Hear("fail"), backend.Url() + "/clock", "zone=UTC");
    EXPECT_EQ(Heard(), "ok;");
    EXPECT_EQ(backend.TakeRequests().at(0).body, "zone=UTC");
    Engine::SetReachability(Engine::Reachability::None);
    EXPECT_EQ(ask(), "fail;");
    EXPECT_EQ(Requests(), Texts{});
}

TEST_F(MakersServersTest, TheProgramKnowsItself) {
    // The country is the last part of the locale, after an underscore or a hyphen, so zh_Hans_CN
    // gives CHN. An unknown country and a locale without one give an empty text.
    const std::map<std::string, std::string> countries = {{"en_US", "USA"}, {"pt-BR", "BRA"}, {"zh_Hans_CN", "CHN"},
                                                          {"ad_AD", "AND"}, {"sn_ZW", "ZWE"}, {"en_XX", ""},
                                                          {"en", ""},       {"", ""}};
    for (const auto& [locale, country] : countries) {
        EXPECT_EQ(KQX7ParamManager::GetIso3Country(locale), country) << locale;
    }
    EXPECT_EQ(KQX7ParamManager::ClientId(), 3);
    EXPECT_EQ(KQX7ParamManager::GetQAppId(), "1234567");
    Context& context = Context::GetInstance();
    context.CreateContext("AdsContext");
    context.PutData("AdsContext", "QADEAppId", "7654321");
    // A blank entry is still an entry: it is trimmed to nothing and hides the one in AdsContext.
    // Only after its removal does the second place count.
    context.PutData("ctx/qx7", "TarvoAppId", " ", true);
    EXPECT_EQ(KQX7ParamManager::GetQAppId(), "");
    context.RemoveData("ctx/qx7", "TarvoAppId");
    EXPECT_EQ(KQX7ParamManager::GetQAppId(), "7654321");
}

TEST_F(MakersServersTest, RequirementsComeOneAfterAnother) {
    // Writes k and q only for the tokens that are present, so the text shows what was gathered.
    const auto hear = [this](const Requirements& known) {
        heard += known.qAppId + " " + known.qid + (known.kJwtToken ? " k" : "") + (known.qJwtToken ? " q;" : ";");
    };
    const auto preload = [&](int options) {
        Requirements::Preload(Logger::Of<MakersServersTest>(), options, hear, Hear("fail"));
        return Heard();
    };
    backend.Answer("/qids/map", {.status = 500});
    const LogWatch log;
    EXPECT_EQ(preload(Requirements::Default), "fail;");
    EXPECT_TRUE(log.Contains("pre-requirements for MakersServersTest: Qid couldn't be fetched from QApi."));
    EXPECT_EQ(Requests(), Texts{"/qids/map"});  // the token is not asked for any more
    // Asked for the app id alone, the rest stays empty and the failing /qids/map does no harm.
    EXPECT_EQ(preload(Requirements::QAppId), "1234567 ;");

    backend.Answer("/qids/map", {.body = R"({"u1":{"18":"987"}})"});
    backend.Answer("/get-auth-token", {.body = R"({"authToken":"kt"})"});
    backend.Answer("/get-integration-auth-token", {.body = R"({"integrationAuthToken":"qt"})"});
    // The steps run in a fixed order, each after the answer to the one before: the player id, then
    // the first token, then the one bought with it.
    EXPECT_EQ(preload(Requirements::Default | Requirements::KJwtToken), "1234567 987 k q;");
    EXPECT_EQ(Requests(), (Texts{"/qids/map", "/get-auth-token", "/get-integration-auth-token"}));
}
