/*
 * Sends requests through the current and the older REST adapter to a fake backend and checks what
 * the caller's handlers get, what goes over the wire and what is logged. A test sets an answer for
 * a path, starts a request, and then calls Outcome, which runs the engine loop until a handler has
 * written its line. Replies carry a signature over chosen fields, and a reply whose signature
 * doesn't fit is reported as an error unless the request skips that check. Mistakes in the setup
 * are thrown at once instead of going to a handler.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGCoreErrors.h"
#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/SignedRest/AbstractRestAdapter.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;

namespace {

constexpr const char* kSecret = "s3cr3t";

// Adds one field to the base request, to show that a derived field is written after those of the
// base.
struct LevelRequest : RestBaseRequest {
    using RestBaseRequest::RestBaseRequest;
    int level = 5;
    FIELDS_AND_BASE(LevelRequest, RestBaseRequest, level)
};

struct TokenResponse : RestBaseResponse {
    std::string token;
    // The order matters, as the signature covers these texts joined in turn: timestamp 7 and token
    // abc are signed as "7-abc-" and the secret. Without a token there is nothing to sign, and
    // such a reply fails the check.
    std::vector<std::string> SignedFields() const override {
        if (token.empty()) return {};
        return {std::to_string(responseTimestamp), token};
    }
    FIELDS_AND_BASE(TokenResponse, RestBaseResponse, token)
};

// The using declarations make the adapter's calls public for the tests.
struct Client : AbstractApiAdapter {
    explicit Client(RestAdapterData data)
        : AbstractApiAdapter(std::move(data), std::make_shared<EngineWebRequestHttpAdapter>(5)) {}
    using AbstractApiAdapter::Get;
    using AbstractApiAdapter::Post;
};

struct OldClient : AbstractRestAdapter {
    explicit OldClient(RestAdapterData data)
        : AbstractRestAdapter(std::move(data), std::make_shared<EngineWebRequestHttpAdapter>(5)) {}
    using AbstractRestAdapter::DoHttpAdapterGET;
    using AbstractRestAdapter::DoHttpAdapterPOST;
    using AbstractRestAdapter::InternalHandlers;
};

class SignedRestTest : public testing::Test {
  protected:
    SignedRestTest() { Engine::Loop::Reset(); }

    Client MakeClient(const std::string& url) {
        return Client({"TEST-API", "1.2", kSecret, {{Environment::Production, url}}});
    }
    // Handlers append to the outcome instead of assigning it, so a second answer to the same
    // request would show. They capture the fixture, which must outlive the request.
    AbstractApiAdapter::Handlers<TokenResponse> Note(bool skipValidation = false) {
        return {[this](const TokenResponse& response) { outcome += "ok " + response.token + ";"; },
                [this](const RestErrorResponse& response) {
                    outcome += Engine::EnumName(response.errorType) + " " + std::to_string(response.errorCode) + " " +
                               response.errorMessage + ";";
                },
                skipValidation};
    }
    // What became of a request, in one line.
    std::string Outcome() {
        EXPECT_EQ(outcome, "");  // nothing is answered inside the call
        RunFramesUntil([&] { return !outcome.empty(); });
        // A few more frames after the first answer give a wrongly repeated one time to arrive. The
        // exchange then empties the outcome for the next request.
        for (int i = 0; i < 3; ++i) Engine::Loop::RunFrame(false);
        return std::exchange(outcome, {});
    }

    FakeBackend backend;
    std::string outcome;
    LogWatch log;
};

}  // namespace

TEST_F(SignedRestTest, RepliesHaveToProveThemselves) {
    // The header is the one that the formula gives by hand: Base64 of the MD5 digits of "7-abc-s3cr3t".
    const std::string header = "YjM2MjA2MWEwYmI1YzU2N2E1MjgwNWY2ZDA3NTZhYjU=";
    // The signature holds for timestamp 7 and token abc, so the same header fails with timestamp
    // 8. Skipping the validation spares a reply the signature check but not the parsing: a page or
    // an empty body is still an error.
    const struct {
        std::string body;
        const char* outcome;
        bool skipValidation = false;
    } cases[] = {
        {R"({"responseTimestamp":7,"status":"ok","token":"abc","header":")" + header + "\"}", "ok abc;"},
        {R"({"responseTimestamp":7,"token":"abc","header":")" + header + "\"}", "ok abc;"},
        {R"({"responseTimestamp":8,"token":"abc","header":")" + header + "\"}",
         "Unknown 10000 response validation has failed;"},
        {R"({"responseTimestamp":7,"token":"abc"})", "Unknown 10000 response validation has failed;"},
        {R"({"responseTimestamp":7,"token":"abc"})", "ok abc;", true},
        {R"({"token":"","header":"x"})", "Unknown 10000 response validation has failed;"},
        {"<html>", "Unknown 10000 Deserialization has been failed with an exception;", true},
        {"", "Unknown 10000 Deserialization has been failed with an exception;", true},
    };
    for (const auto& each : cases) {
        backend.Answer("/v2/token", {.body = each.body});
        // The client is a temporary, gone at the end of this statement and before the reply is in.
        // A request must therefore keep alive whatever it still needs.
        MakeClient(backend.Url() + "/v2")
            .Get<TokenResponse>("/token", {{"appVersion", "1.0"}, {"b", "2"}}, Note(each.skipValidation));
        EXPECT_EQ(Outcome(), each.outcome) << each.body;
    }
    // The path is appended to the base address, keeping its /v2, and the parameters follow as a
    // query.
    EXPECT_EQ(backend.TakeRequests().at(0).target, "/v2/token?appVersion=1.0&b=2");
}

TEST_F(SignedRestTest, FailuresTellTheServersReasonOrOurs) {
    backend.Answer("/error",
                   {.body = R"({"status":"error","errorCode":10002,"errorMessage":"closed"})", .status = 500});
    backend.Answer("/page", {.body = "<html>", .status = 502});
    // A readable error body supplies its own code and message, here 10002 and "closed". Otherwise
    // the code is 10000, with the HTTP status line as message, or a text of our own when the
    // address is empty.
    const struct {
        std::string url;
        const char* path;
        const char* outcome;
    } cases[] = {
        {backend.Url(), "/error", "Network 10002 closed;"},
        {backend.Url(), "/page", "Unknown 10000 HTTP/1.1 502 Bad Gateway;"},
        {"", "/error", "Unknown 10000 No server is set for this address;"},
    };
    for (const auto& each : cases) {
        MakeClient(each.url).Get<TokenResponse>(each.path, {}, Note());
        EXPECT_EQ(Outcome(), each.outcome);
    }
    EXPECT_EQ(log.lines.size(), 0u);  // the world's failures are no faults of the program

    // Gives the code of the exception thrown by the call itself, or 0 when there is none.
    const auto thrown = [&](RestAdapterData data, const char* path) {
        try {
            Client(std::move(data)).Get<TokenResponse>(path, {}, Note());
        } catch (const KGException& exception) {
            return exception.ErrorCode();
        }
        return 0;
    };
    EXPECT_EQ(thrown({.urlMapping = {{Environment::Production, ""}}}, ""), KGCoreErrors::RestApiInvalidPathError);
    // An environment without an entry throws, whereas an entry with an empty address, as in the
    // cases above, is reported to the error handler.
    EXPECT_EQ(thrown({.urlMapping = {{Environment::Test, ""}}}, "/"), KGCoreErrors::RestApiUrlUndefinedError);
}

TEST_F(SignedRestTest, RequestsIntroduceThemselvesAndNoSecretIsLogged) {
    // A fixed clock makes the timestamp in the expected body predictable.
    const Engine::SetClock clock(Engine::DateTime::FromUnixSeconds(1700000000).Ticks());
    Engine::Clock::Use(&clock);
    // The request's appId is left unset here; the 42 in the body sent comes from this context.
    ContextBuilder::Create().BeginContext("ctx/common").PutData("appid", std::string("42"));
    // Request and reply must really be logged, or the search for leaked secrets below would prove
    // nothing.
    Logger::Global().SetLevel(LogLevel::Trace);
    // The braces would upset a logger that took the reply for a format string, and a masker that
    // counted braces inside strings. The header is no valid signature, so the request skips
    // validation.
    backend.Answer("/token", {.body = R"({"status":"ok","token":"t0k3n{0}{","header":"x"})"});
    LevelRequest request("user", "1.2");
    request.header = RestUtils::CreateHeaderHash(kSecret, {"42", "user"});
    MakeClient(backend.Url()).Post<TokenResponse>(request, "/token", Note(true), {{"Authorization", "Bearer t0k3n"}});
    EXPECT_EQ(Outcome(), "ok t0k3n{0}{;");
    Engine::Clock::Use(nullptr);

    const auto sent = backend.TakeRequests().at(0);
    EXPECT_EQ(sent.method, "POST");
    EXPECT_EQ(sent.headers.at("Authorization"), "Bearer t0k3n");
    EXPECT_EQ(sent.body,
              R"({"requestTimestamp":1700000000,"header":"ZWQ4OTZhNzc2NGI2OGZiNDcxM2IzODIyMGZlMjZhZTY=","appId":"42",)"
              R"("appVersion":"1.0.0","userId":"user","platform":"android","segments":null,)"
              R"("sdkVersion":"1.2","level":5})");
    EXPECT_TRUE(log.Contains("-- RequestData  : {\"requestTimestamp\":1700000000"));
    EXPECT_TRUE(log.Contains(
        "-- ResponseData : {\"status\":\"ok\",\"token\":\"***\",\"header\":\"x\"}\n\t-- HTTPError    : None"));
    // The same text is in the Authorization header and in the reply's token, so this covers both.
    // The caller still got the token unmasked.
    EXPECT_FALSE(log.Contains("t0k3n"));
    EXPECT_FALSE(log.Contains(kSecret));
    // With no fields there is no hash at all, rather than one made from the secret alone.
    EXPECT_EQ(RestUtils::CreateHeaderHash(kSecret, {}), std::nullopt);
}

TEST_F(SignedRestTest, OlderClientsAlsoGetTheReplyAsItCame) {
    // The raw body reaches the handler in success and failure alike, even when it can't be parsed
    // or its signature is missing. The code is 10000 unless the server sends its own.
    const struct {
        FakeBackend::Reply reply;
        const char* outcome;
        bool skipValidation;
    } cases[] = {
        {{.body = R"({"token":"abc"})"}, R"(ok {"token":"abc"};)", true},
        {{.body = R"({"token":"abc"})"}, R"(10000 {"token":"abc"};)", false},
        {{.body = "<html>"}, "10000 <html>;", true},
        {{.body = "<p>closed", .status = 503}, "10000 <p>closed;", true},
        {{.body = R"({"status":"error","errorCode":10002,"errorMessage":"closed"})", .status = 500},
         R"(10002 {"status":"error","errorCode":10002,"errorMessage":"closed"};)",
         true},
    };
    OldClient client({"TEST-API", "1.2", kSecret, {{Environment::Production, backend.Url()}}});
    ContextBuilder::Create().BeginContext("ctx/common").PutData("appid", std::string("42"));
    RestBaseRequest request("user", "1.2");
    // Overwritten on sending: the body checked below says android.
    request.platform = "other";
    for (const auto& each : cases) {
        backend.Answer("/token", each.reply);
        const OldClient::InternalHandlers<TokenResponse> handlers = {
            [this](const TokenResponse&, const std::string& rawBody) { outcome += "ok " + rawBody + ";"; },
            [this](const RestErrorResponse& response, const std::string& rawBody) {
                outcome += std::to_string(response.errorCode) + " " + rawBody + ";";
            },
            each.skipValidation};
        client.DoHttpAdapterGET<TokenResponse>("/token", handlers);
        EXPECT_EQ(Outcome(), each.outcome);
        client.DoHttpAdapterPOST<TokenResponse>(request, "/token", handlers);
        EXPECT_EQ(Outcome(), each.outcome);
    }
    // Each round sends a GET and then a POST, so index 1 is the first POST.
    EXPECT_THAT(backend.TakeRequests().at(1).body, testing::HasSubstr(R"("platform":"android")"));

    EXPECT_TRUE(request.Validate());
    // A request needs a user id to be valid.
    request.userId.clear();
    EXPECT_FALSE(request.Validate());
    RestErrorResponse error = RestUtils::CreateGenericResponseParseError("closed");
    EXPECT_TRUE(error.Validate());
    error.errorCode = -1;
    EXPECT_FALSE(error.Validate());
}
