/*
 * Sends real requests through Http::Send to FakeBackend servers and checks the replies, redirects,
 * failures, limits and timeouts. Name lookup, the making of curl handles and operator new are
 * replaced for the whole test program; trustsAnybody and largestPiece switch the last two, and
 * tests set them. The usual path is the fixture's Ask, which sends one request, runs frames of the
 * loop until the reply is handed over and returns it. Replies come only while frames run, so a
 * test that uses Http::Send directly has to run them itself. TakeRequests then shows what a server
 * received.
 */
#include "Engine/Network/Http.h"

#include <curl/curl.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <chrono>
#include <new>
#include <thread>

#include "Engine/Core/Text.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/Url.h"
#include "Tests/Support/FakeBackend.h"

using namespace Engine;

// The network's name server, for two names; the HTTP library finds this function in the place of the system's.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** result) {
    // The name may be null when only a service is looked up, and a string_view cannot be made from
    // null.
    const std::string_view asked = name ? name : "";
    // After its four seconds this name falls through to the next check and fails like the others.
    // Only the thread that asks is held up.
    if (asked == "silent.test") std::this_thread::sleep_for(std::chrono::seconds(4));
    if (asked.ends_with(".test")) return EAI_NONAME;
    // RTLD_NEXT finds the definition that comes after this one. A plain call by name would end up
    // here again without end.
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, hints, result);
}

// What the HTTP library begins each request with.
static bool trustsAnybody = false;
// Hands out the library's own handle, with certificate checks switched off first if a test asked
// for it. An option that the caller sets on the handle later still replaces what is set here.
CURL* curl_easy_init() {
    static const auto system = reinterpret_cast<decltype(&curl_easy_init)>(dlsym(RTLD_NEXT, "curl_easy_init"));
    CURL* handle = system();
    if (trustsAnybody) curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 0L);
    // Two separate checks: the one above is for the chain of the certificate, this one for the
    // host name in it.
    if (trustsAnybody) curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 0L);
    return handle;
}

// The memory of a machine that has none left for large things.
static thread_local size_t largestPiece = SIZE_MAX;
// Refuses any single piece larger than largestPiece and passes the rest on. The limit belongs to
// one thread, so setting it in a test leaves the threads of servers and of transfers alone. At
// SIZE_MAX nothing is refused, as no size is greater.
void* operator new(size_t size) {
    // The mangled name of operator new(unsigned long). Looking it up by symbol avoids calling this
    // replacement again.
    static const auto system = reinterpret_cast<void* (*)(size_t)>(dlsym(RTLD_NEXT, "_Znwm"));
    if (size > largestPiece) throw std::bad_alloc();
    return system(size);
}

namespace {

// Each test gets a backend of its own and a fresh loop. As a member, the backend is already
// constructed when the constructor's body resets the loop.
class HttpTest : public testing::Test {
  protected:
    HttpTest() { Loop::Reset(); }

    // The one answer to a request. A second one, or one inside the call, fails the test.
    HttpReply Ask(HttpRequest request) {
        std::vector<HttpReply> replies;
        Http::Send(std::move(request), [&](HttpReply reply) { replies.push_back(std::move(reply)); });
        // The handler must not run within Send, or callers would be called back before they have
        // finished their own step.
        EXPECT_TRUE(replies.empty());
        RunFramesUntil([&] { return !replies.empty(); });
        // Five more frames give a wrong second reply time to arrive before the count is checked.
        for (int i = 0; i < 5; ++i) Loop::RunFrame(false);
        EXPECT_EQ(replies.size(), 1u);
        return replies.at(0);
    }

    FakeBackend backend;
};

}  // namespace

TEST_F(HttpTest, SendsWhatItIsGivenAndLittleElse) {
    backend.Answer("/a b", {.body = "\x01\xff", .headers = {{"X-Two", "2"}}});
    // The length is given because the body contains a zero byte, at which a plain literal would
    // end.
    const std::string body("x\0y", 3);
    const HttpReply reply = Ask({HttpMethod::Put, backend.Url() + "/a b?q=1", {{"X-One", "1"}}, body});
    EXPECT_EQ(reply.result, HttpResult::Success);
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.body, "\x01\xff");
    // Sent as X-Two and found as x-two: names of headers are looked up without regard to case.
    EXPECT_EQ(reply.headers.at("x-two"), "2");
    Ask({HttpMethod::Post, backend.Url()});
    Ask({HttpMethod::Get, backend.Url(), {{"Accept", "text/plain"}}});

    const auto requests = backend.TakeRequests();
    // Asserted rather than expected, since the lines below index into the list.
    ASSERT_EQ(requests.size(), 3u);
    EXPECT_EQ(requests[0].method, "PUT");
    EXPECT_EQ(requests[0].target, "/a%20b?q=1");
    EXPECT_EQ(requests[0].body, body);
    // Puts the names in the order of the container, so one comparison shows both what is there and
    // that nothing else is. Accept appears only for the request that set it, although libcurl
    // would add one by itself, and the GET without a body has no Content-Length.
    const auto names = [](const HttpHeaders& headers) {
        std::string list;
        for (const auto& [name, value] : headers) list += name + " ";
        return list;
    };
    EXPECT_EQ(names(requests[0].headers), "Accept-Encoding Content-Length Host X-One ");
    EXPECT_EQ(names(requests[1].headers), "Accept-Encoding Content-Length Host ");
    EXPECT_EQ(names(requests[2].headers), "Accept Accept-Encoding Host ");
}

TEST_F(HttpTest, FollowsServersThatSendItOn) {
    backend.Answer("/good", {.body = "good"});
    for (const int status : {301, 302, 303, 307}) {
        backend.Answer("/moved", {.status = status, .headers = {{"Location", "/good"}}});
        EXPECT_EQ(Ask({HttpMethod::Put, backend.Url() + "/moved", {}, "body", 5}).body, "good");
        const auto requests = backend.TakeRequests();
        // Request 0 is the one to /moved, request 1 the one that followed it. After 303 the method
        // becomes GET and the body is dropped, which gives "GET "; the other three repeat the PUT
        // with its body.
        EXPECT_EQ(requests.at(1).method + " " + requests.at(1).body, status == 303 ? "GET " : "PUT body") << status;
    }
    // A second server stands for a foreign one: ordinary headers may travel there, credentials may
    // not.
    FakeBackend stranger;
    backend.Answer("/moved", {.status = 302, .headers = {{"Location", stranger.Url() + "/"}}});
    Ask({.url = backend.Url() + "/moved", .headers = {{"Authorization", "Bearer t0k3n"}, {"X-One", "1"}}});
    const auto headers = stranger.TakeRequests().at(0).headers;
    EXPECT_TRUE(headers.contains("X-One"));
    EXPECT_FALSE(headers.contains("Authorization"));
}

TEST_F(HttpTest, EveryFailureIsOneAnswer) {
    backend.Answer("/error", {.body = "<html>", .status = 502});
    backend.Answer("/half", {.body = "{\"a\":", .breaksOff = true});
    backend.Answer("/away", {.status = 302, .headers = {{"Location", "file:///etc/hostname"}}});
    backend.Answer("/gone", {.status = 302, .headers = {{"Location", "http://127.0.0.1:1/"}}});
    using enum HttpResult;
    // The error is compared by its beginning only, so an empty one here accepts any text. Status
    // and body are those of the last reply that did arrive: /gone keeps its 302 although the next
    // connection fails, /half keeps the part of the body before the break, and 0 means that no
    // server replied.
    const struct {
        HttpRequest request;
        HttpResult result;
        int status;
        const char* body;
        const char* error;
    } cases[] = {
        {{.url = backend.Url() + "/error"}, ProtocolError, 502, "<html>", "HTTP/1.1 502 Bad Gateway"},
        {{.url = backend.Url() + "/half"}, DataError, 200, "{\"a\":", ""},
        {{.url = backend.Url() + "/away"}, ConnectionError, 302, "", ""},
        {{.url = backend.Url() + "/gone"}, ConnectionError, 302, "", "Failed to connect to 127.0.0.1 port 1"},
        {{.url = "http://127.0.0.1:1/"}, ConnectionError, 0, "", "Failed to connect to 127.0.0.1 port 1"},
        {{.url = "http://nowhere.test/"}, ConnectionError, 0, "", "Could not resolve host: nowhere.test"},
        {{.url = "/location/ip"}, ConnectionError, 0, "", "No server is set for this address"},
        {{.url = ""}, ConnectionError, 0, "", "No server is set for this address"},
        {{.url = "http://a b/"}, ConnectionError, 0, "", "Invalid address"},
        {{.url = "file:///etc/hostname"}, ConnectionError, 0, "", ""},
        {{.url = backend.Url(), .headers = {{"A", "1\r\nB: 2"}}}, ConnectionError, 0, "", "Invalid header"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.request.url);
        const HttpReply reply = Ask(each.request);
        EXPECT_EQ(reply.result, each.result);
        EXPECT_EQ(reply.status, each.status);
        EXPECT_EQ(reply.body, each.body);
        // Needed besides the comparison below, because every text starts with an empty one. A
        // failure without a message would otherwise pass.
        EXPECT_FALSE(reply.error.empty());
        EXPECT_TRUE(reply.error.starts_with(each.error)) << reply.error;
    }
}

TEST_F(HttpTest, NeverLeavesASecureServerForAnOpenOne) {
    trustsAnybody = true;
    FakeBackend secure(0, true);
    const auto sendOn = [](FakeBackend& from, const char* path, const std::string& to) {
        from.Answer(path, {.status = 302, .headers = {{"Location", to}}});
    };
    backend.Answer("/open", {.body = "open"});
    secure.Answer("/secret", {.body = "secret"});
    sendOn(backend, "/up", secure.Url() + "/secret");
    sendOn(secure, "/down", backend.Url() + "/open");
    // Two steps: from the open server to /down on the secure one, and from there to /open. The
    // rule has to hold for the server reached last, not only for the one first asked.
    sendOn(backend, "/up-and-down", secure.Url() + "/down");
    EXPECT_EQ(Ask({.url = backend.Url() + "/up"}).body, "secret");
    for (const std::string& url : {secure.Url() + "/down", backend.Url() + "/up-and-down"}) {
        // Throws away what earlier requests left, so that the check below sees only this round.
        backend.TakeRequests();
        const HttpReply reply = Ask({.url = url});
        EXPECT_EQ(reply.result, HttpResult::ConnectionError);
        EXPECT_EQ(reply.body, "");
        // An empty body alone would not show whether the open server had been asked and its answer
        // discarded. It must not be asked at all.
        for (const auto& request : backend.TakeRequests()) EXPECT_NE(request.target, "/open");
    }
}

TEST_F(HttpTest, AnAnswerThatIsTooLargeEndsOnlyItsRequest) {
    // The default limit, read from a fresh request so that the test follows it if it changes.
    const size_t largest = HttpRequest().largestReply;
    backend.Answer("/fits", {.body = std::string(largest - 1000, ' ')});
    backend.Answer("/bomb", {.body = std::string(4 * largest, ' ')});  // packed to a thousandth
    EXPECT_EQ(Ask({.url = backend.Url() + "/fits"}).body.size(), largest - 1000);
    // The limit belongs to the request: four times the default passes under a limit of five times.
    EXPECT_EQ(Ask({.url = backend.Url() + "/bomb", .largestReply = 5 * largest}).body.size(), 4 * largest);
    // The limit counts unpacked bytes. Packed to a thousandth, this body is about 0.004 of the
    // limit on the wire, and it is still refused.
    const HttpReply bomb = Ask({.url = backend.Url() + "/bomb"});
    EXPECT_EQ(bomb.headers.at("Content-Encoding"), "gzip");
    EXPECT_EQ(bomb.result, HttpResult::DataError);
    EXPECT_EQ(bomb.error, "The answer is too large");

    // From here a piece larger than a quarter of the limit cannot be had on this thread, while the
    // body of /fits is almost as large as the whole limit. The exception has to become a reply
    // instead of leaving the loop.
    largestPiece = largest / 4;
    const HttpReply reply = Ask({.url = backend.Url() + "/fits"});
    // Set back before the expectations, which may need memory themselves.
    largestPiece = SIZE_MAX;
    EXPECT_EQ(reply.result, HttpResult::DataError);
    EXPECT_EQ(reply.error, "There is no memory left for the answer");
}

TEST_F(HttpTest, ALongFrameIsNobodysDelay) {
    backend.Answer("/", {.body = "here"});
    std::string heard;
    Http::Send({.url = backend.Url(), .timeout = 1}, [&](const HttpReply& reply) { heard = reply.body + reply.error; });
    Loop::RunFrame(false);
    // The loop stands still for longer than the timeout of one second, while the server has long
    // answered. The time limit is for the server and must not count the frame's own delay.
    std::this_thread::sleep_for(std::chrono::milliseconds(1200));
    RunFramesUntil([&] { return !heard.empty(); });
    EXPECT_EQ(heard, "here");
}

TEST_F(HttpTest, SlowServersHoldUpNobody) {
    trustsAnybody = true;
    FakeBackend secure(0, true);
    for (FakeBackend* each : {&backend, &secure}) {
        each->Answer("/slow", {.afterSeconds = 30});
        each->Answer("/quick", {});
    }
    std::string ended;
    // Makes a handler that appends its name and the error to ended, so the string records the
    // order of the replies. A success has an empty error and leaves just "quick; ".
    const auto note = [&](const char* name) {
        return [&ended, name](const HttpReply& reply) { ended += name + reply.error + "; "; };
    };
    Http::Send({.url = backend.Url() + "/slow", .timeout = 1}, note("slow: "));
    // Its lookup blocks for four seconds, yet the timeout of one second has to be kept.
    Http::Send({.url = "http://silent.test/", .timeout = 1}, note("silent: "));
    Http::Send({.url = backend.Url() + "/quick"}, note("quick"));
    // An empty handler is allowed; the end of this request leaves no trace in ended.
    Http::Send({.url = secure.Url() + "/slow", .timeout = 1}, {});
    Http::Send({.url = secure.Url() + "/quick"}, note("secure"));
    const auto start = std::chrono::steady_clock::now();
    RunFramesUntil([&] { return ended.ends_with("silent: Request timeout; "); });
    // The quick requests were sent third and fifth and still end first, so neither a slow server
    // nor a blocked lookup holds up the others.
    EXPECT_EQ(ended, "quick; secure; slow: Request timeout; silent: Request timeout; ");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));  // the name server takes longer
}

TEST(Url, IsComposedAsServersWantIt) {
    // A port is dropped only where it is the default of the scheme: 443 goes with https and stays
    // with http. An address without a scheme gets http. The query is joined with "?" or, if there
    // is one already, with "&", and its parts are not escaped, as "b=c&d" shows.
    const struct {
        const char* text;
        std::vector<std::string> query;
        const char* url;
    } cases[] = {
        {"https://h.example:443/v1?z=1",
         {"address=1.2.3.4", "b=c&d"},
         "https://h.example/v1?z=1&address=1.2.3.4&b=c&d"},
        {"http://h.example:443", {"a=1"}, "http://h.example:443/?a=1"},
        {"h.example:80/x?from=http://a", {}, "http://h.example/x?from=http://a"},
        {"http://h.example/\u00e9 x", {}, "http://h.example/%c3%a9%20x"},
    };
    for (const auto& each : cases) EXPECT_EQ(ComposeUrl(each.text, each.query), each.url);
    EXPECT_EQ(ComposeUrl("http://h:x/"), std::nullopt);
    // Escapes a single part of an address, so "/" and "?" are escaped too, which ComposeUrl leaves
    // standing.
    EXPECT_EQ(Text::UrlEscaped("../a?b=\u00e9"), "..%2Fa%3Fb%3D%C3%A9");
}
