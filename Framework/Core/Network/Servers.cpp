#include "Framework/Core/Network/Servers.h"

#include "Engine/Network/LocalServers.h"
#include "Engine/Platform/Reachability.h"
#include "Engine/Platform/Settings.h"

namespace ZazaVediv::Framework {

bool Server::IsInReach() const {
    return Engine::CurrentReachability() != Engine::Reachability::None || Engine::LocalServers::Has(address);
}

Servers Servers::Get() { return Engine::Settings::Get<Servers>("servers"); }

}  // namespace ZazaVediv::Framework
