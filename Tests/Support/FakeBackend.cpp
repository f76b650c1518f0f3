/*
 * Runs an httplib server on a thread of its own and lets the test decide what it answers. Handle
 * records each request, then sends the reply that Answer has set for the path or passes the
 * request on to LocalBackend. Replies, requests and the ending flag are shared between the test
 * and the server's threads and are touched only under the lock. The constructor returns once the
 * server runs; the destructor first wakes replies that are still waiting, then stops the server
 * and joins the thread.
 */
#include "Tests/Support/FakeBackend.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "Engine/Core/EnumNames.h"
#include "Engine/Loop/Loop.h"
#include "LocalBackend/LocalBackend.h"

namespace {

// Gives the server a certificate for which nobody vouches.
bool Certify(SSL_CTX& server) {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
    // Valid for an hour from now. The signature has to come last, since it covers the dates and
    // the key.
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    // The context takes its own references to both, so the local owners may free theirs on return.
    return SSL_CTX_use_certificate(&server, certificate.get()) && SSL_CTX_use_PrivateKey(&server, key.get());
}

std::unique_ptr<httplib::Server> MakeServer(bool isSecure) {
    if (isSecure) return std::make_unique<httplib::SSLServer>(Certify);
    return std::make_unique<httplib::Server>();
}

}  // namespace

struct FakeBackend::Server {
    std::unique_ptr<httplib::Server> http;
    std::string url;
    std::thread thread;

    std::mutex lock;
    std::condition_variable changed;
    bool ending = false;
    std::map<std::string, Reply> replies;
    std::vector<Request> requests;

    void Handle(const httplib::Request& in, httplib::Response& out) {
        // Held to the end of the method except while wait_for sleeps, so LocalBackend answers one
        // request at a time.
        std::unique_lock held(lock);
        Request request{in.method, in.target, {}, in.body};
        for (const auto& [name, value] : in.headers) {
            const bool cameWithTheRequest = name.find('_') == name.npos;  // the library adds LOCAL_ADDR and the like
            if (cameWithTheRequest) request.headers.emplace(name, value);
        }
        // Noted before the answer, so the test can see a request whose reply is still being held
        // back.
        requests.push_back(request);

        // The path comes without the query: a reply set for "/a" also serves "/a?x=1", while the
        // recorded target keeps the whole.
        const auto found = replies.find(in.path);
        if (found == replies.end()) {
            const auto method = Engine::EnumFromName<Engine::HttpMethod>(in.method).value_or(Engine::HttpMethod::Get);
            const auto reply = ZazaVediv::LocalBackend::Answer({method, url + in.target, request.headers, in.body});
            out.status = reply.status;
            return out.set_content(reply.body, "application/json");
        }
        // A copy, because the wait below gives up the lock and Answer may replace the entry
        // meanwhile.
        const Reply reply = found->second;
        // Sleeps for the whole delay unless the destructor sets ending, so a long delay does not
        // hold up the end of a test.
        changed.wait_for(held, std::chrono::duration<float>(reply.afterSeconds), [&] { return ending; });
        out.status = reply.status;
        for (const auto& [name, value] : reply.headers) out.set_header(name, value);
        if (!reply.breaksOff) return out.set_content(reply.body, "application/json");
        // Announces 100 bytes more than there are: for a body of 20 the client expects 120, gets
        // 20, and then loses the connection, because the provider returns false.
        out.set_content_provider(reply.body.size() + 100, "application/json",
                                 [body = reply.body](size_t, size_t, httplib::DataSink& sink) {
                                     sink.write(body.data(), body.size());
                                     return false;
                                 });
    }
};

FakeBackend::FakeBackend(int port, bool isSecure) : _server(new Server{.http = MakeServer(isSecure), .url = {}}) {
    // The library would share a port with whoever has it.
    int door = -1;
    // The callback runs inside the bind below and hands out the socket, which is why the second
    // listen can only come after it.
    _server->http->set_socket_options([&door](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        door = socket;
    });
    if (port == 0) port = _server->http->bind_to_any_port("127.0.0.1");
    else if (!_server->http->bind_to_port("127.0.0.1", port)) throw std::runtime_error("the port is in use");
    listen(door, 100);  // the library lets five wait there, and the next one tries again after a second
    _server->url = (isSecure ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(port);
    _server->http->set_keep_alive_max_count(1);  // or the end would wait for connections to be given up
    const auto handle = [this](const httplib::Request& in, httplib::Response& out) { _server->Handle(in, out); };
    _server->http->Get(".*", handle).Post(".*", handle).Put(".*", handle);
    // The port is bound already, so the thread only has to accept. The constructor waits until the
    // server says it is running, so that a test can ask at once and stop finds something to stop.
    _server->thread = std::thread([this] { _server->http->listen_after_bind(); });
    while (!_server->http->is_running()) std::this_thread::yield();
}

FakeBackend::~FakeBackend() {
    {
        // Set under the lock, or a handler that has just checked the flag and is about to sleep
        // could miss the wake-up.
        const std::lock_guard held(_server->lock);
        _server->ending = true;
    }
    _server->changed.notify_all();
    _server->http->stop();
    _server->thread.join();
}

std::string FakeBackend::Url() const { return _server->url; }

void FakeBackend::Answer(const std::string& path, Reply reply) {
    const std::lock_guard held(_server->lock);
    _server->replies[path] = std::move(reply);
}

std::vector<FakeBackend::Request> FakeBackend::TakeRequests() {
    const std::lock_guard held(_server->lock);
    return std::exchange(_server->requests, {});
}

void RunFramesUntil(const std::function<bool()>& condition) {
    const auto giveUp = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!condition()) {
        // The assertion leaves only this function; the caller goes on with a failed test and the
        // condition unmet.
        ASSERT_LT(std::chrono::steady_clock::now(), giveUp) << "what the test waits for never came";
        Engine::Loop::RunFrame(false);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}
