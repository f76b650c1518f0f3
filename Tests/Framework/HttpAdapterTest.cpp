#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/ExponentialBackOff.h"
#include "Tests/Support/FakeBackend.h"

using namespace ZazaVediv::Framework;

TEST(HttpAdapter, TellsWhoIsToBlame) {
    Engine::Loop::Reset();
    FakeBackend backend;
    backend.Answer("/good", {.body = "{}", .headers = {{"X-Server", "a"}}});
    backend.Answer("/page", {.body = "<html>", .status = 503});
    backend.Answer("/half", {.body = "{", .breaksOff = true});
    backend.Answer("/late", {.body = "late", .afterSeconds = 1.1f});
    backend.Answer("/never", {.afterSeconds = 60});
    const struct {
        RequestData request;
        HttpError error;
        int status;
        const char* body;
    } cases[] = {
        {{.url = backend.Url() + "/good"}, HttpError::None, 200, "{}"},
        {{.url = backend.Url() + "/good", .includeHttpHeadersInCallback = true}, HttpError::None, 200, "{}"},
        {{.url = backend.Url() + "/page"}, HttpError::Network, 503, "<html>"},
        {{.url = backend.Url() + "/half"}, HttpError::Network, 200, "{"},
        {{.url = "http://127.0.0.1:1"}, HttpError::Client, 0, ""},
        {{.url = "/offline"}, HttpError::Client, 0, ""},
        {{.url = backend.Url() + "/late", .timeout = 1.1f}, HttpError::None, 200, "late"},  // two whole seconds
        {{.url = backend.Url() + "/never"}, HttpError::Timeout, 0, ""},
    };
    EngineWebRequestHttpAdapter adapter(2);
    adapter.Send({.url = backend.Url() + "/unheard"}, nullptr);
    for (const auto& each : cases) {
        SCOPED_TRACE(each.request.url);
        std::optional<ResponseData> response;
        adapter.Send(each.request, [&](const ResponseData& answer) { response = answer; });
        RunFramesUntil([&] { return response.has_value(); });
        ASSERT_TRUE(response);
        EXPECT_EQ(response->errorType, each.error);
        EXPECT_EQ(response->errorMessage.empty(), each.error == HttpError::None);
        EXPECT_EQ(response->statusCode, each.status);
        EXPECT_EQ(response->body, each.body);
        EXPECT_EQ(response->headers.contains("X-Server"), each.request.includeHttpHeadersInCallback);
    }
    EXPECT_EQ(backend.TakeRequests().size(), 7u);  // the one that nobody waits for went out too
}

TEST(ExponentialBackOff, GrowsUpToItsLimit) {
    const auto intervals = [](ExponentialBackOff backOff, int count) {
        std::vector<int> all;
        for (int i = 0; i < count; ++i) all.push_back(backOff.Next());
        return all;
    };
    EXPECT_EQ(intervals(ExponentialBackOff(), 9),
              (std::vector{500, 2000, 8000, 32000, 128000, 512000, 2048000, 3600000, 3600000}));
    EXPECT_EQ(intervals(ExponentialBackOff(2000, 120000, 1.5f), 6),
              (std::vector{2000, 3000, 4500, 6750, 10125, 15187}));
}
