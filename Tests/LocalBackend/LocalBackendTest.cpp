/*
 * Compares the local backend's replies with literal text, down to the signatures. The fixture
 * fixes the clock, the locale, the folder and the secrets, because the replies depend on them. Ask
 * sends each request twice, once to the origin served inside the program and once over a socket,
 * and demands the same outcome from both. One test walks through the servers in the settings, one
 * through requests that must be refused, and the last looks at the page opened for someone who
 * asks for his data.
 */
#include "Engine/Core/Text.h"
#include "LocalBackend/LocalBackend.h"

#include <gtest/gtest.h>

#include <set>

#include "Engine/Core/Clock.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/TemporaryFolder.h"

using ZazaVediv::Framework::Server;
using ZazaVediv::Framework::Servers;
using ZazaVediv::LocalBackend::kOrigin;
using enum Engine::HttpMethod;

namespace {

// What every request to the studio's servers holds, here signed for the compliance server. Each "header" below is a
// signature worked out by hand: Base64 of the MD5, in hex, of the signed texts and the secret, joined by "-".
constexpr const char* kSender =
    R"({"requestTimestamp":7,"header":"Yzc5ZWU4MTU2OTJlMzdkNzJiODI1YmQzNjA2NzBiODg=","appId":"app","appVersion":"1.0",)"
    R"("userId":"u1","platform":"android","segments":null,"sdkVersion":"4.10.0","language":"English",)"
    R"("target":["generic"],"payload":{"appId":"4170263","networkId":"50","qid":"251201041834105"},)"
    R"("testInstanceStatus":"ACCEPTED","key":"about","value":"gems-5"})";
// Both /accept and /get-user-data must give exactly this. The accepted time is the fixture's
// clock, 1700000000, written as a date.
constexpr const char* kUserData =
    R"({"responseTimestamp":1700000000,"header":"YTUxZWE5ODgzMzI4ZmVhNTg4NjJkZmQwYTE0ZTcxYWQ=","status":"ok",)"
    R"("userdata":{"appId":"app","appVersion":"1.0","language":"English","platform":"android","sdkVersion":"4.10.0",)"
    R"("userId":"u1","policyAcceptedTime":"2023-11-14T22:13:20Z"}})";
// The part after "Bearer" is the authToken that the /get-auth-token row expects, so the two have
// to change together.
constexpr const char* kToken = "Bearer bb4c40731cc5a36dec4fecc731408387";

class LocalBackendTest : public testing::Test {
  protected:
    // The order matters: the folder must be in use before the settings are written into it, and
    // the backend starts last, when clock, locale and secrets are in place.
    LocalBackendTest() {
        Engine::Loop::Reset();
        Engine::Clock::Use(&clock);
        Engine::Device::Instance().locale = "en_US";
        Engine::Folders::KeepAllIn(folder.Path());
        // One secret for all five servers. The signatures expected below were worked out with it,
        // so another value here means working out each of them again.
        Engine::ReplaceFile(folder / "settings.json",
                            R"({"servers":{"compliance":{"secret":"S3cret"},"instruments":{"secret":"S3cret"},)"
                            R"("crm":{"secret":"S3cret"},"keyValueStore":{"secret":"S3cret"},)"
                            R"("accountTransfer":{"secret":"S3cret"}}})");
        ZazaVediv::LocalBackend::Start();
    }

    // Status and body, which have to be the same inside the program and over a socket.
    std::string Ask(Engine::HttpMethod method, const std::string& url, const std::string& body = {},
                    const std::string& token = {}) {
        // Equal outcomes fall together in the set, so one entry at the end means that both ways
        // agreed. For the same reason the set cannot tell how many replies came, and answers
        // counts them.
        std::set<std::string> outcomes;
        int answers = 0;
        // Only the origin is exchanged; path and query stay the same, so both requests ask for the
        // same thing.
        const std::string overSocket = Engine::Text::Replace(url, kOrigin, backend.Url());
        for (const std::string& way : {url, overSocket}) {
            Engine::HttpRequest request{method, way, {}, body, 5};
            // Without a token the header is left out rather than sent empty. The refusals below
            // rely on that.
            if (!token.empty()) request.headers["Authorization"] = token;
            Engine::Http::Send(request, [&](const Engine::HttpReply& reply) {
                // Gives text such as "404 {...}": three digits, a space, then the body.
                // RefusesWhatItCannotServe cuts it apart at the fourth character.
                outcomes.insert(std::to_string(reply.status) + " " + reply.body);
                ++answers;
            });
        }
        // The replies arrive in later frames and their callbacks write to locals of this method,
        // so it must wait for both.
        RunFramesUntil([&] { return answers == 2; });
        EXPECT_EQ(backend.TakeRequests().size(), 1u);  // the other one did not leave the program
        EXPECT_EQ(outcomes.size(), 1u);
        return *outcomes.begin();
    }

    const TemporaryFolder folder;
    // This is 2023-11-14 22:13:20 UTC. It comes back as responseTimestamp, as the world time and
    // inside the signed texts, so moving it changes the expected signatures.
    const Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(1700000000).Ticks()};
    FakeBackend backend;
};

}  // namespace

TEST_F(LocalBackendTest, AnswersAtEveryAddressInTheSettings) {
    const struct {
        // A pointer to a member lets a row name its server while the address comes from the
        // settings, so a changed address needs no change here.
        Server Servers::*server;
        Engine::HttpMethod method;
        const char* path;
        const char* body;
        const char* reply;
    } cases[] = {
        {&Servers::publicApi, Get, "/location/ip?field=countryCode", "", R"({"countryCode":"US","ip":"127.0.0.1"})"},
        {&Servers::publicApi, Post, "/qids/map", R"({"fromNetwork":50,"uids":["u1"]})",
         R"({"u1":{"18":"251201041834105","50":"u1"}})"},
        {&Servers::tokenProxy, Post, "/get-auth-token", kSender,
         R"({"authToken":"bb4c40731cc5a36dec4fecc731408387","status":"ok"})"},
        {&Servers::tokenProxy, Post, "/get-integration-auth-token", kSender,
         R"({"integrationAuthToken":"JWT.4390110932ffc3a0e70ea90f3890ff11","status":"ok"})"},
        {&Servers::tokenProxy, Post, "/iap/screen", kSender,
         R"({"status":"ok","screenResult":"allowed","blockedFeatures":[]})"},
        {&Servers::instruments, Get, "/ip", "",
         R"({"responseTimestamp":1700000000,"header":"OGE3MzRiMDRhODNmNDZjMzNkYzFlMDY4NzE4MDQ3NDI=",)"
         R"("status":"ok","ipAddress":"127.0.0.1"})"},
        {&Servers::instruments, Get, "/ipAndLocation", "",
         R"({"responseTimestamp":1700000000,"header":"MTQxYmMxY2YxMGIxZjE3YjRiYzVlYjgxNzFjNzMxNGM=",)"
         R"("status":"ok","ipAddress":"127.0.0.1","country":"US","city":"","location":""})"},
        {&Servers::instrumentsTime, Get, "/", "",
         R"({"responseTimestamp":1700000000,"header":"NGVjYTkyMDBmYjczNmI3MWJhODY0ZjQ5NGY3MzU3NjE=",)"
         R"("status":"ok"})"},
        {&Servers::compliance, Post, "/accept", kSender, kUserData},
        {&Servers::compliance, Post, "/get-user-data", kSender, kUserData},
        {&Servers::compliance, Post, "/legal/amended", kSender,
         R"({"header":"NjdhZGU3MTc3NTNiMDY4ZDEwZjk1OGQ3Y2NmOGI0YzU=","status":"ok","version":"1798120800"})"},
        {&Servers::analytics, Post, "", R"({"e":"c"})", "ok"},
        {&Servers::analytics, Post, "id-mapping", R"({"e":"c"})", "ok"},
        {&Servers::abTests, Post, "/register", kSender,
         R"({"status":"ok","testKey":"same-for-all","variantKey":"b","variantData":{},"testStatus":"PUBLISHED",)"
         R"("testInstanceStatus":"ASSIGNED","testSlug":"same-for-all"})"},
        {&Servers::abTests, Post, "/test/same-for-all/notify-status", kSender,
         R"({"status":"ok","testInstanceStatus":"ACCEPTED","testKey":"same-for-all"})"},
        {&Servers::abTests, Get, "/test/same-for-all?appVersion=1.0", "",
         R"({"status":"ok","testStatus":"PUBLISHED"})"},
        {&Servers::crm, Post, "/redeem/code", kSender,
         R"({"responseTimestamp":1700000000,"header":"ZTNkZTU5YjdjMDNkMDdlMjdkNTlmNjFiNWQ3YjRjZjM=",)"
         R"("status":"ok","responseCode":null,"code":{"value":"gems-5","amount":5,"product":"gems","appId":"app",)"
         R"("platform":"android","sourceType":"","messageId":""}})"},
        {&Servers::keyValueStore, Post, "/get", kSender,
         R"({"responseTimestamp":1700000000,"header":"MmNjOGMxNmFjOGE2NGEwMzRhY2M1N2NkZDE2NDZiMGM=",)"
         R"("status":"ok","value":{"name":"local backend"}})"},
        {&Servers::worldTime, Get, "/handlers/GetData.ashx?action=GCTData", "",
         R"({"DateTime_24HR":"2023-11-14 22:13:20"})"},
        {&Servers::accountTransfer, Post, "/authenticate", kSender,
         R"({"responseTimestamp":1700000000,"status":"ok","token":"eyJhbGciOiJIUzEiLCJ0eXAiOiJKV1QifQ.)"
         R"(eyJzdWIiOiJ1MSIsImV4cCI6MTcwMDA5MjgwMH0.FWL-YldhcxJTrH3LBbk83gCYzbo"})"},
        {&Servers::moderation, Post, "/user/get-state", kSender,
         R"({"status":"ok","state":"CLEAR","isInformed":false})"},
    };
    const Servers servers = Servers::Get();
    std::set<std::string> asked;
    for (const auto& each : cases) {
        // Address and path are joined as they are. The analytics row "id-mapping" has no leading
        // slash, so that address has to end with one.
        const std::string& address = (servers.*each.server).address;
        // The token goes along with every row, also where the server asks for none, which spares
        // the table a column.
        EXPECT_EQ(Ask(each.method, address + each.path, each.body, kToken), std::string("200 ") + each.reply);
        asked.insert(address);
    }
    // Turning the settings into JSON and back gives one entry for each server. The rows name
    // twelve, so a thirteenth in the settings fails here until it gets a row. Two servers with one
    // address would fail too, as asked holds each address once.
    const auto all = Engine::FromJson<Engine::OrderedMap<Engine::JsonText>>(Engine::ToJson(servers));
    EXPECT_EQ(asked.size(), all.size());
}

TEST_F(LocalBackendTest, RefusesWhatItCannotServe) {
    // Changes the case of one letter in the signature and nothing else, so the refusal can only
    // come from the proof.
    const std::string unproved = Engine::Text::Replace(kSender, "Yzc5", "yzc5");
    // Empties userId alone. The expected message still begins with appId and appVersion, so it
    // lists the required fields and not just the empty one.
    const std::string nameless = Engine::Text::Replace(kSender, R"("u1")", R"("")");
    const struct {
        Engine::HttpMethod method;
        const char* path;
        std::string body;
        // Compared as a beginning only. "400 10005 " therefore accepts any message, and "404
        // 10000001 Only " leaves the rest of the sentence open.
        const char* outcome;  // status, code and message
    } cases[] = {
        {Get, "/", "", "404 10001 There is nothing to Get at /"},
        {Get, "/api/nothing", "", "404 10001 There is nothing to Get at /api/nothing"},
        {Put, "/proxy/iap/screen", kSender, "404 10001 There is nothing to Put at /proxy/iap/screen"},
        {Get, "/abtests/v2/test/other", "", "404 10001 There is no test other"},
        {Post, "/api/qids/map", "<html>", "400 10005 "},
        {Post, "/api/qids/map", R"({"uids":{}})", "400 10005 uids: "},
        {Post, "/analytics/", "", "400 10005 "},
        {Post, "/analytics/", "[]", "400 10005 "},
        {Post, "/proxy/get-auth-token", nameless, "400 10007 appId, appVersion, userId, "},
        {Post, "/proxy/iap/screen", kSender, "401 10006 The studio's token is missing or wrong"},
        {Post, "/proxy/users", "{}", "401 10006 The studio's token is missing or wrong"},
        {Post, "/api/track/events", "{}", "401 10006 The maker's token is missing"},
        {Post, "/crm/v1/redeem/code", Engine::Text::Replace(kSender, "gems-5", "x"), "404 1060211 There is no code x"},
        {Post, "/values/get", Engine::Text::Replace(kSender, "about", "x"), "404 10000001 Only "},
        {Post, "/compliance/v2/accept", unproved, "401 10006 The header does not prove the request"},
        {Post, "/transfer/complete-for-user", kSender, "401 10006 The token is missing, wrong or too old"},
        {Post, "/moderation/user/report", kSender, "400 10007 An id and a reason are needed"},
        {Post, "/moderation/user/informed", kSender, "404 10007 There is no such incident"},
    };
    for (const auto& each : cases) {
        // No token is passed, which is what the 401 rows for /proxy and /api need. The row with
        // the empty userId gets 400 instead, so /proxy/get-auth-token answers without one.
        const std::string outcome = Ask(each.method, kOrigin + std::string(each.path), each.body);
        // Skips the status and the space, so that only the JSON body is parsed.
        const auto error = Engine::FromJson<ZazaVediv::Framework::RestErrorResponse>(outcome.substr(4));
        EXPECT_EQ(error.status, "error");
        // Puts the parts into the table's form: the status with its space, the code, then the
        // message, as in "404 10001 There is no test other".
        const std::string told = outcome.substr(0, 4) + std::to_string(error.errorCode) + " " + error.errorMessage;
        EXPECT_TRUE(told.starts_with(each.outcome)) << told;
    }
}

TEST_F(LocalBackendTest, WhoAsksForHisDataIsShownWhereTheyLie) {
    std::string opened;
    // Stands in for the desktop, so no browser opens during the test. It keeps the content of the
    // page rather than its address, and a file that cannot be read leaves an empty text, which
    // fails the search for the folder below.
    Engine::Desktop::opener = [&](const std::string& address) {
        opened = Engine::ReadFile(address).value_or("");
        return true;
    };
    // Ask sends this twice, so opened holds the page that was opened last. The signed body is
    // enough here, no token is passed.
    EXPECT_TRUE(Ask(Post, kOrigin + std::string("/compliance/v2/personal-data/show"), kSender).starts_with("200 "));
    EXPECT_NE(opened.find("<code>" + folder.Path() + "</code>"), opened.npos) << opened;
    EXPECT_EQ(opened.find("<link"), opened.npos);  // to what does not lie there
}
