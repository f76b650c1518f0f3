#pragma once

#include <functional>
#include <string>

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Framework {

// One of the maker's servers.
struct Server {
    std::string address;  // the paths of its endpoints follow; empty when the program is to do without it
    std::string secret;   // known to both sides, for those that prove what they say

    bool IsLeftOut() const { return address.empty(); }
    // Whether the network, as far as the machine knows, allows what the server is needed for. None is needed for a
    // server inside the program, nor for one that is left out.
    bool IsInReach() const;

    FIELDS(Server, address, secret)
};

// Where the maker's servers are: "servers" in the settings. As shipped, all of them are the local backend, inside the
// program; a real address turns the same calls into network calls. When one of them becomes another server's,
// Framework/Start/ServerChange.h forgets what came from the former one.
struct Servers {
    // What the game is like without each:
    Server publicApi;        // nobody is asked for his age; purchases fail, unless tokenProxy is left out, too
    Server tokenProxy;       // purchases are not screened
    Server instruments;      // nobody counts as a Californian, who may forbid the sale of his data
    Server instrumentsTime;  // nothing is missing
    Server compliance;       // the player's answers and data are on his machine only, where he can still delete them
    Server analytics;        // nothing is recorded
    Server abTests;          // there are no tests
    // Only services that are not switched on need these. Without its server, such a service fails whoever asks it.
    Server crm;
    Server keyValueStore;
    Server worldTime;
    Server accountTransfer;
    Server moderation;

    FIELDS(Servers, publicApi, tokenProxy, instruments, instrumentsTime, compliance, analytics, abTests, crm,
           keyValueStore, worldTime, accountTransfer, moderation)

    static Servers Get();
    void ForEach(const std::function<void(Server&)>& action);
};

}  // namespace ZazaVediv::Framework
