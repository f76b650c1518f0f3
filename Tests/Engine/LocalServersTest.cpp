/*
 * Sends requests to server functions registered inside the program and checks that callers see
 * what they would see from a server behind a socket. The first test puts the same request to both
 * and compares the replies field by field; the second checks which URLs belong to a registered
 * address and what becomes of a handler that throws. No reply comes during Http::Send itself, so
 * the tests run frames until the callback has been called.
 */
#include "Engine/Network/LocalServers.h"

#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"

using namespace Engine;

// The same questions to a server inside the program and to one behind a socket.
TEST(LocalServers, NobodyCanTellThemFromOthers) {
    Loop::Reset();
    FakeBackend backend;
    // The byte 0xff occurs in no UTF-8 text, so the comparison also covers a body that is plain
    // bytes.
    backend.Answer("/good", {.body = "\x01\xff"});
    backend.Answer("/bad", {.body = "closed", .status = 503});
    HttpRequest heard;
    LocalServers::Add("https://shop.test:81", [&](const HttpRequest& request) {
        heard = request;
        if (request.url.ends_with("/bad")) return HttpReply{.status = 503, .body = "closed"};
        return HttpReply{.status = 200, .body = "\x01\xff"};
    });

    for (const char* path : {"/good", "/bad"}) {
        std::vector<HttpReply> replies;
        for (const std::string& server : {backend.Url(), std::string("https://shop.test:81")}) {
            // The wait below ends with this request's own reply: the count is 0 before the first
            // server and 1 before the second.
            const size_t before = replies.size();
            Http::Send({HttpMethod::Post, server + path, {{"X-One", "1"}}, "body"},
                       [&](HttpReply reply) { replies.push_back(std::move(reply)); });
            EXPECT_EQ(replies.size(), before);  // never inside the call
            RunFramesUntil([&] { return replies.size() > before; });
        }
        EXPECT_EQ(replies[0].result, replies[1].result) << path;
        EXPECT_EQ(replies[0].status, replies[1].status) << path;
        EXPECT_EQ(replies[0].body, replies[1].body) << path;
        // Only whether there is an error text must agree; its wording may differ.
        EXPECT_EQ(replies[0].error.empty(), replies[1].error.empty()) << path;
    }
    // Each request overwrites the one heard before, so this is the last, to "/bad".
    EXPECT_EQ(heard.method, HttpMethod::Post);
    EXPECT_EQ(heard.url, "https://shop.test:81/bad");
    // Sent as "X-One", the header must be found under its lower-case name.
    EXPECT_EQ(heard.headers.at("x-one"), "1");
    EXPECT_EQ(heard.body, "body");
}

TEST(LocalServers, TakeOnlyWhatIsTheirs) {
    Loop::Reset();
    LocalServers::Add("https://shop.test", [](const HttpRequest&) -> HttpReply { throw std::runtime_error("broken"); });
    const LogWatch log;
    // An address must match as a whole. A query may follow the host directly, even with a slash in
    // it, but "shop.test.test" is another host and "http" another scheme, so those two end without
    // a status.
    const struct {
        const char* url;
        HttpResult result;
        int status;
    } cases[] = {
        {"https://shop.test", HttpResult::ProtocolError, 500},  // a server that fails
        {"https://shop.test?q=/", HttpResult::ProtocolError, 500},
        {"https://shop.test.test/", HttpResult::ConnectionError, 0},
        {"http://shop.test/", HttpResult::ConnectionError, 0},
    };
    for (const auto& each : cases) {
        std::optional<HttpReply> reply;
        Http::Send({HttpMethod::Get, each.url}, [&](HttpReply r) { reply = std::move(r); });
        RunFramesUntil([&] { return reply.has_value(); });
        EXPECT_EQ(reply->result, each.result) << each.url;
        EXPECT_EQ(reply->status, each.status) << each.url;
    }
    // One entry for each of the two requests that reached the throwing handler.
    EXPECT_EQ(log.Count(Log::Channel::Exception), 2);
}
