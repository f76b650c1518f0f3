/*
 * Reads the server addresses from the settings and judges whether a server is in reach, without
 * sending anything to it.
 */
#include "Framework/Core/Network/Servers.h"

#include "Engine/Network/LocalServers.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Platform/Settings.h"

namespace ZazaVediv::Framework {

bool Server::IsInReach() const {
    return IsLeftOut() || Engine::LocalServers::Has(address) ||
           Engine::CurrentReachability() != Engine::Reachability::None;
}

void Servers::ForEach(const std::function<void(Server&)>& action) {
    // Each listed field arrives as a member pointer and is resolved against this object, so the
    // action changes it in place.
    const struct {
        Servers& servers;
        const std::function<void(Server&)>& action;
        void Field(const char*, Server Servers::*server) const { action(servers.*server); }
    } visitor{*this, action};
    VisitFields(visitor);
}

Servers Servers::Get() {
    auto servers = Engine::Settings::Get<Servers>("servers");
    const std::string events = servers.analytics.address;
    // Paths bring their own slash, so "host/api//" is cut to 8 characters, "host/api". Slashes
    // alone give npos + 1, which is 0: an empty address, hence a server left out.
    servers.ForEach([](Server& each) { each.address.resize(each.address.find_last_not_of('/') + 1); });
    servers.analytics.address = events;  // the one that is asked by itself, without a path
    return servers;
}

}  // namespace ZazaVediv::Framework
