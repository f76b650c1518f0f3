#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/Network/AsyncHttpAdapter.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/ExponentialBackOff.h"
#include "Framework/Core/Network/LegacyWebHttpAdapter.h"
#include "Framework/Core/Network/NetUtils.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/TemporaryFolder.h"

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

TEST(LegacyHttpAdapter, KnowsNoStatusAndCountsTheTimeOfTheGame) {
    Engine::Loop::Reset();
    FakeBackend backend;
    backend.Answer("/good", {.body = "{}", .headers = {{"X-Server", "a"}}});
    backend.Answer("/page", {.body = "<html>", .status = 503});
    backend.Answer("/never", {.afterSeconds = 60});
    const struct {
        RequestData request;
        HttpError error;
        const char* body;
        bool hasHeaders;
    } cases[] = {
        {{.url = backend.Url() + "/good"}, HttpError::None, "{}", true},
        {{.method = HttpMethod::Post, .url = backend.Url() + "/page", .body = "a"}, HttpError::Client, "<html>", false},
        {{.method = HttpMethod::Put, .url = backend.Url() + "/good", .body = "a"}, HttpError::None, "{}", false},
        {{.url = backend.Url() + "/never", .timeout = 0.5f}, HttpError::Timeout, "Timeout", false},
    };
    LegacyWebHttpAdapter adapter(5);
    for (const auto& each : cases) {
        SCOPED_TRACE(each.request.url);
        std::vector<ResponseData> responses;
        adapter.Send(each.request, [&](const ResponseData& answer) { responses.push_back(answer); });
        if (each.error == HttpError::Timeout) {
            Engine::Time::SetScale(0);
            for (int i = 0; i < 60; ++i) Engine::Loop::RunFrame();
            EXPECT_TRUE(responses.empty()) << "while the game stands still";
            Engine::Time::SetScale(1);
        }
        RunFramesUntil([&] { return !responses.empty(); });
        ASSERT_EQ(responses.size(), 1u);
        EXPECT_EQ(responses[0].errorType, each.error);
        EXPECT_EQ(responses[0].body, each.body);
        EXPECT_EQ(responses[0].statusCode, 0);
        EXPECT_EQ(responses[0].headers.contains("X-Server"), each.hasHeaders);
    }
}

TEST(AsyncHttpAdapter, GivesEveryReplyAndThrowsWithoutOne) {
    Engine::Loop::Reset();
    FakeBackend backend;
    backend.Answer("/page", {.body = "<html>", .status = 404});
    AsyncHttpAdapter adapter(5);
    adapter.SetDefaultRequestHeaders({{"X-Game", "plonko"}, {"X-Way", "default"}});
    const auto send = [&](const std::string& url) {
        auto reply = adapter.Send(HttpMethod::Post, url, "body", {{"X-Way", "own"}});
        RunFramesUntil([&] { return reply.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        return reply.get();
    };
    const Engine::HttpReply reply = send(backend.Url() + "/page");
    EXPECT_EQ(reply.status, 404);
    EXPECT_EQ(reply.body, "<html>");
    const auto request = backend.TakeRequests().at(0);
    EXPECT_EQ(request.body, "body");
    EXPECT_EQ(request.headers.at("X-Game"), "plonko");
    EXPECT_EQ(request.headers.at("X-Way"), "own");
    EXPECT_THROW(send("http://127.0.0.1:1"), KGException);
}

TEST(NetUtils, TheWorldIsInReachWhenItsAddressAnswersAnything) {
    Engine::Loop::Reset();
    const TemporaryFolder folder;
    Engine::Folders::KeepAllIn(folder.Path());
    FakeBackend backend;
    backend.Answer("/", {.status = 500});
    for (const auto& [address, isConnected] : {std::pair(backend.Url() + "/", true), std::pair(std::string(), false)}) {
        Engine::ReplaceFile(folder / "settings.json", R"({"reachability":")" + address + "\"}");
        std::vector<bool> answers;
        NetUtils::CheckConnection([&](bool connected) { answers.push_back(connected); });
        RunFramesUntil([&] { return !answers.empty(); });
        EXPECT_EQ(answers, std::vector{isConnected});
        EXPECT_EQ(NetUtils::Connected(), isConnected);
        EXPECT_TRUE(NetUtils::Initialized());
    }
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
