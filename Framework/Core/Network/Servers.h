#pragma once

#include <string>

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Framework {

// One of the maker's servers.
struct Server {
    std::string address;  // the paths of its endpoints follow; empty when the program is to do without it
    std::string secret;   // known to both sides, for those that prove what they say

    // Whether a request may get there. No network is needed for a server inside the program.
    bool IsInReach() const;

    FIELDS(Server, address, secret)
};

// Where the maker's servers are: "servers" in the settings. As shipped, all of them are the local backend, inside the
// program; a real address turns the same calls into network calls.
struct Servers {
    Server publicApi;
    Server tokenProxy;
    Server instruments;
    Server instrumentsTime;
    Server compliance;
    Server analytics;
    Server abTests;
    Server crm;
    Server keyValueStore;
    Server worldTime;

    FIELDS(Servers, publicApi, tokenProxy, instruments, instrumentsTime, compliance, analytics, abTests, crm,
           keyValueStore, worldTime)

    static Servers Get();
};

}  // namespace ZazaVediv::Framework
