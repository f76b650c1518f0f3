#include "Engine/Platform/Reachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

namespace Engine {
namespace {

std::optional<Reachability> answer;

// Whether other machines can be reached over it: it is neither loopback nor an address given for want of a network.
bool LeadsOut(const ifaddrs& entry) {
    constexpr unsigned kWorking = IFF_UP | IFF_RUNNING;
    if (!entry.ifa_addr || (entry.ifa_flags & (kWorking | IFF_LOOPBACK)) != kWorking) return false;
    if (entry.ifa_addr->sa_family == AF_INET) return true;
    return entry.ifa_addr->sa_family == AF_INET6 &&
           !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(entry.ifa_addr)->sin6_addr);
}

}  // namespace

Reachability CurrentReachability() {
    if (answer) return *answer;
    ifaddrs* entries = nullptr;
    if (getifaddrs(&entries) != 0) return Reachability::Local;  // who does not know had better try
    bool leadsOut = false;
    for (const ifaddrs* entry = entries; entry && !leadsOut; entry = entry->ifa_next) leadsOut = LeadsOut(*entry);
    freeifaddrs(entries);
    return leadsOut ? Reachability::Local : Reachability::None;
}

void SetReachability(std::optional<Reachability> reachability) { answer = reachability; }

}  // namespace Engine
