#pragma once

#include <span>
#include <stdexcept>
#include <string>

#include "Engine/Network/Http.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"

namespace ZazaVediv::LocalBackend {

// What an endpoint is asked.
struct Call {
    std::string path;  // below the server's address
    const Engine::HttpHeaders& headers;
    const std::string& body;

    // The body; one that cannot be read is refused.
    template <class Record>
    Record Read() const {
        return Engine::FromJson<Record>(body);
    }
    // The fields that every request to the studio's servers begins with; one that lacks any is refused.
    Framework::RestBaseRequest ReadSender() const;
};

// One thing that a server does:
//
//     std::string Greet(const Call& call) { return R"({"greeting":"hello"})"; }
//     ...
//     {Engine::HttpMethod::Get, "/greetings/*", Greet},
struct Endpoint {
    Engine::HttpMethod method;
    const char* path;  // "*" stands for any text between two "/"
    std::string (*answer)(const Call& call);
};
using Endpoints = std::span<const Endpoint>;

// Thrown by an endpoint that does not do what it is asked.
struct Refusal : std::runtime_error {
    enum Code {
        NotFound = 10001,
        CouldNotReadBody = 10005,
        InvalidRequest = 10006,
        InvalidData = 10007,
        PromoNotExist = 1060211,
        NamespaceOrKeyNotFound = 10000001
    };

    Refusal(int status, Code code, const std::string& message)
        : std::runtime_error(message), status(status), code(code) {}

    int status;  // the HTTP one
    Code code;
};

// Seconds since 1970.
int64_t Now();
// Where the player is, as far as the machine's language tells: "US".
std::string Country();

// The servers, each in the file of its name.
Endpoints PublicApi();
Endpoints TokenProxy();
Endpoints Instruments();
Endpoints InstrumentsTime();
Endpoints Compliance();
Endpoints Analytics();
Endpoints ABTests();
Endpoints Crm();
Endpoints KeyValueStore();
Endpoints WorldTime();

}  // namespace ZazaVediv::LocalBackend
