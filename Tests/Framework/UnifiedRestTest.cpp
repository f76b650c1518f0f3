/*
 * Sends requests through the shared adapter to a fake backend and compares the text of the
 * callbacks, the request that the backend received and the log. The fixture resets the loop and
 * points the server address at its own backend before a test begins. A test first tells the
 * backend what to answer, then sends. Outcome folds success and failure into one string and also
 * shows whether the answer came inside the call or after frames were run.
 */
#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/Awaitable.h"
#include "Framework/Core/Network/UnifiedRest/URApiAdapter.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;

namespace {

// BaseUrl reads it on each call, so a test can redirect its next requests by assigning it, without
// touching the request.
std::string server;

struct Token : JwtTokenAbstract {
    // The flag alone decides on expiry; the date handed to the base class plays no part in
    // IsExpired.
    explicit Token(bool expired) : JwtTokenAbstract("t0k3n", KDateTime()), expired(expired) {}
    bool IsExpired() const override { return expired; }
    bool expired;
};

// GET /location/ip
struct LocationRequest : URBaseRequest {
    std::string BaseUrl() const override { return server; }
    std::string UrlPath() const override { return path; }
    std::vector<URParameter> Parameters() const override {
        using enum URParameter::Place;
        // The first test finds app-id, which has the flag, both in the path and among the headers,
        // but qid in the path alone. A parameter without a value, such as field, is left out of
        // the query.
        return {{Path, "app-id", "42", true},
                {Path, "qid", qid},
                {Query, "address", "1.2.3.4"},
                {Query, "field", {}},
                {Header, "auth-type", "app"}};
    }
    std::string path = "/location/ip";
    // May stay unset as long as the path has no ${qid}, as in the default path.
    std::optional<std::string> qid;
};
struct LocationResponse : URBaseResponse {
    std::string city;
    bool Validate(std::string& errorMessage) const override {
        // The text comes back behind "Response could not be validated: " in the failure, so it has
        // to be set whenever false is returned.
        if (city.empty()) errorMessage = "no city";
        return !city.empty();
    }
    FIELDS(LocationResponse, city)
};
// Reads its body in its own way.
struct FlagResponse : URBaseResponse {
    bool success = false;
    // Returns true whatever the flag was, so a body that is no JSON has to leave through an
    // exception from FromJson.
    bool PopulateFromJson(const std::string& json) {
        success = Engine::FromJson<bool>(json);
        return true;
    }
};

class UnifiedRestTest : public testing::Test {
  protected:
    UnifiedRestTest() {
        Engine::Loop::Reset();
        server = backend.Url();
    }

    // What became of a request, in one line; "now" when that was known inside the call.
    std::string Outcome(const std::shared_ptr<LocationRequest>& request) {
        // The callbacks hold this by reference, so the function has to stay until the answer has
        // come.
        std::string outcome;
        URApiAdapter::Shared().Send<LocationResponse>(
            HttpMethod::Get, request,
            [&](const LocationResponse& response, const std::string&) { outcome += "ok " + response.city; },
            [&](const URApiError& error, const std::string& text) {
                outcome += Engine::EnumName(error.errorType) + " " + error.errorMessage + " | " + text + " | " +
                           (error.statusCode ? std::to_string(*error.statusCode) : "none");
            });
        // No frame has run since Send, so text that is here already was written inside the call.
        if (!outcome.empty()) return "now " + outcome;
        RunFramesUntil([&] { return !outcome.empty(); });
        // A second callback would append to the outcome and spoil the comparison, so a few more
        // frames give it the chance to show up.
        for (int i = 0; i < 3; ++i) Engine::Loop::RunFrame(false);
        return outcome;
    }
    std::shared_ptr<LocationRequest> Request(int options = 0) {
        auto request = std::make_shared<LocationRequest>();
        request->options = options;
        request->timeout = 5;
        return request;
    }

    FakeBackend backend;
    LogWatch log;
};

}  // namespace

TEST_F(UnifiedRestTest, ParametersGoWhereTheyBelong) {
    const auto request = Request();
    // Three cases in one path: placeholders with a value are filled in, $${x} stays as it is, and
    // the query that is already there makes the parameters follow with & instead of a second
    // question mark.
    request->path = "/app/${app-id}/${qid}/$${x}?z=1";
    // Slashes and the question mark are escaped to %2F and %3F, or the value would add segments
    // and start the query too early.
    request->qid = "a/../b?c";
    request->token = std::make_shared<Token>(false);
    request->SetBody(KDateTime());
    // The backend is told the path unescaped and without its query. CITY still fills city, and the
    // statusCode in the body does not keep the reply from being a success.
    backend.Answer("/app/42/a/../b?c/$${x}", {.body = R"({"CITY":"Ulm","statusCode":7})"});
    EXPECT_EQ(Outcome(request), "ok Ulm");

    const auto sent = backend.TakeRequests().at(0);
    EXPECT_EQ(sent.target, "/app/42/a%2F..%2Fb%3Fc/$${x}?z=1&address=1.2.3.4");
    EXPECT_EQ(sent.headers.at("app-id"), "42");
    EXPECT_EQ(sent.headers.at("auth-type"), "app");
    EXPECT_EQ(sent.headers.at("Authorization"), "Bearer t0k3n");
    EXPECT_EQ(sent.headers.at("Content-Type"), "application/json");
    EXPECT_FALSE(sent.headers.contains("qid"));
}

TEST_F(UnifiedRestTest, EveryFailureIsOneAnswer) {
    // Failures that the adapter finds itself share this beginning; what differs is the text and
    // the status behind it.
    const std::string ours = "Unknown Cannot parse error response | ";
    // The body {} fails at 200 because city stays empty, but at 201 it isn't taken as a response
    // at all and comes back as the text of the error.
    const struct {
        FakeBackend::Reply reply;
        std::string outcome;
    } replies[] = {
        {{.body = "<html>"}, ours + "Response could not be deserialized. | 200"},
        {{.body = "{}"}, ours + "Response could not be validated: no city | 200"},
        {{.body = "{}", .status = 201}, ours + "{} | 201"},
        {{.body = "gone", .status = 404}, "Network HTTP/1.1 404 Not Found | gone | 404"},
    };
    for (const auto& each : replies) {
        backend.Answer("/location/ip", each.reply);
        EXPECT_EQ(Outcome(Request()), each.outcome);
    }
    EXPECT_TRUE(log.Contains("Response could not be validated: no city, API End point: " + server));
    auto request = Request();
    request->timeout = 0.5f;
    // The reply would come after 60 seconds, far beyond the timeout of 0.5, so the timeout has to
    // answer first.
    backend.Answer("/location/ip", {.afterSeconds = 60});
    EXPECT_EQ(Outcome(request), "Timeout Request timeout |  | 0");
    // Empties the list of received requests, so that the count at the end covers just the refusals
    // below.
    backend.TakeRequests();

    request = Request();
    request->token = std::make_shared<Token>(true);
    EXPECT_EQ(Outcome(request), "now " + ours + "Request cannot be validated. | none");
    EXPECT_TRUE(log.Contains("JWT Token has expired. Cannot make any request., API End point: " + server));
    const std::string injection =
        "now " + ours + "URL variable injection has failed. No need to make a request at this point. | none";
    request = Request();
    request->path = "/${other}";
    EXPECT_EQ(Outcome(request), injection);
    // Percent-encoding leaves dots alone, so a value of two dots would still climb a directory and
    // is refused. In the first test the dots were harmless between escaped slashes.
    request->path = "/${qid}/x";
    request->qid = "..";
    EXPECT_EQ(Outcome(request), injection);
    server = "http://no host";
    EXPECT_EQ(Outcome(Request()), "now " + ours + "Invalid URL. Cannot make a request. | none");
    server = "";
    // Unlike the refusals above, this one comes after frames have run and has a status, which is
    // 0.
    EXPECT_EQ(Outcome(Request()), "Client No server is set for this address |  | 0");
    EXPECT_EQ(backend.TakeRequests().size(), 0u);
}

TEST_F(UnifiedRestTest, OnlyGoodRepliesAreKept) {
    using Options = URRequestOptionsFlags;
    const auto answer = [&](FakeBackend::Reply reply) { backend.Answer("/location/ip", std::move(reply)); };
    answer({.body = "<html>"});
    // A failed reply must not be kept, or the next request would get it instead of Ulm.
    EXPECT_NE(Outcome(Request(Options::CacheInMemory)), "ok Ulm");
    answer({.body = R"({"city":"Ulm"})"});
    EXPECT_EQ(Outcome(Request(Options::CacheInMemory)), "ok Ulm");
    // The backend changes its mind, which tells the two sources apart: Ulm can now come from
    // memory alone, Bonn from the backend alone.
    answer({.body = R"({"city":"Bonn"})"});
    EXPECT_EQ(Outcome(Request(Options::CacheInMemory)), "now ok Ulm");
    EXPECT_EQ(Outcome(Request()), "ok Bonn");

    // The adapter is shared and still holds Ulm for this address, which would answer the requests
    // below.
    URApiAdapter::Shared().FlushInMemoryCache();
    answer({.status = 204});
    EXPECT_FALSE(Outcome(Request(Options::CacheInMemory)).starts_with("now"));
    // Shows two things: the 204 before was not kept, and this one will be, because of ForcedCache.
    // The request after it reads the kept reply without that flag.
    EXPECT_FALSE(Outcome(Request(Options::CacheInMemory | Options::ForcedCache)).starts_with("now"));
    EXPECT_EQ(Outcome(Request(Options::CacheInMemory)), "now Unknown Cannot parse error response |  | 204");
}

TEST_F(UnifiedRestTest, RepliesCanBeWaitedFor) {
    backend.Answer("/location/ip", {.body = "true", .headers = {{"X-A", "1"}}});
    const auto ask = [&](int options) {
        auto reply = Awaitable<FlagResponse>([&](auto onSuccess, auto onFail) {
            URApiAdapter::Shared().Send<FlagResponse>(
                HttpMethod::Post, Request(options),
                [onSuccess](const FlagResponse& response, const std::string&) { onSuccess(response); },
                [onFail](const URApiError& error, const std::string&) { onFail(error); });
        });
        // Asks without blocking, because the reply arrives through the frames that run here;
        // waiting in get() would stop them.
        RunFramesUntil([&] { return reply.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        // A failure handed to onFail comes out of get() as a URApiException.
        return reply.get().value();
    };
    const FlagResponse response = ask(URRequestOptionsFlags::IncludeHeadersInResponse);
    EXPECT_TRUE(response.success);
    EXPECT_EQ(response.rawResponse, "true");
    EXPECT_EQ(response.headers.at("X-A"), "1");
    // The backend goes on giving the same reply, so the headers are missing because the option is.
    EXPECT_TRUE(ask(0).headers.empty());

    const auto failure = [&]() -> std::string {
        try {
            ask(0);
            return "none";
        } catch (const URApiException& exception) {
            return exception.what();
        }
    };
    backend.Answer("/location/ip", {.body = "<html>"});
    EXPECT_EQ(failure(), "Unknown - Cannot parse error response");
    server = "http://127.0.0.1:1";
    EXPECT_TRUE(failure().starts_with("Client - Failed to connect"));
}

TEST_F(UnifiedRestTest, NoSecretIsLogged) {
    Logger::Global().SetLevel(LogLevel::Trace);
    backend.Answer("/location/ip", {.body = R"({"city":"Ulm","authToken":"s3cr3t"})"});
    const auto request = Request();
    request->token = std::make_shared<Token>(false);
    // The map sorts its keys, hence b before password in the log. The {0} must come out unchanged,
    // not be taken for a placeholder of the log's own formatting.
    request->SetBody(std::map<std::string, std::string>{{"password", "s3cr3t"}, {"b", "{0}"}});
    EXPECT_EQ(Outcome(request), "ok Ulm");
    EXPECT_TRUE(log.Contains(R"(-- RequestData  : {"b":"{0}","password":"***"})"));
    EXPECT_TRUE(log.Contains("-- Cached Request   : False\n\t-- Timeout   : 5\n\t-- Header: app-id=42"));
    EXPECT_TRUE(log.Contains("-- Header: Authorization=***"));
    EXPECT_TRUE(log.Contains(R"(-- ResponseData : {"city":"Ulm","authToken":"***"})"));
    // The checks above look at single lines; these two search for the secrets in whatever was
    // logged.
    EXPECT_FALSE(log.Contains("t0k3n"));
    EXPECT_FALSE(log.Contains("s3cr3t"));
}
