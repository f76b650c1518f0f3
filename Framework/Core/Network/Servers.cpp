#include "Framework/Core/Network/Servers.h"

#include "Engine/Platform/Settings.h"

namespace ZazaVediv::Framework {

Servers Servers::Get() { return Engine::Settings::Get<Servers>("servers"); }

}  // namespace ZazaVediv::Framework
