#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Network/Http.h"

// A web server on this machine that answers as the test says, however badly. Where the test says nothing, it is the
// local backend behind a real socket.
class FakeBackend {
  public:
    struct Reply {
        std::string body;
        int status = 200;
        Engine::HttpHeaders headers;
        float afterSeconds = 0;
        bool breaksOff = false;  // promises more than the body and hangs up
    };
    struct Request {
        std::string method;
        std::string target;  // path and query
        Engine::HttpHeaders headers;
        std::string body;
    };

    // On any free port, or on one that others know. A secure one speaks https, with a certificate of its own making.
    explicit FakeBackend(int port = 0, bool isSecure = false);
    ~FakeBackend();

    // "http://127.0.0.1:40001"
    std::string Url() const;
    // What comes back for a path from now on.
    void Answer(const std::string& path, Reply reply);
    // All that was asked since the last call.
    std::vector<Request> TakeRequests();

  private:
    struct Server;
    std::unique_ptr<Server> _server;
};

// Runs frames in real time until the condition holds. Fails the test when that takes more than ten seconds.
void RunFramesUntil(const std::function<bool()>& condition);
