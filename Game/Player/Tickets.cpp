#include "Game/Player/Tickets.h"

#include <set>

#include "Engine/Core/Log.h"
#include "Game/DataBinding/UiContext.h"

namespace ZazaVediv::Plonko::Tickets {

static std::set<std::string, std::less<>> tickets;

void Add(const std::string& name) {
    Engine::Log::Plain("ADD TICKET : {0}", name);
    tickets.insert(name);
    WriteUi({{name, true}}, "ticket.");
}

void Remove(std::string_view name) {
    if (const auto ticket = tickets.find(name); ticket != tickets.end()) tickets.erase(ticket);
    WriteUi({{name, false}}, "ticket.");
}

bool Has(std::string_view name) { return tickets.contains(name); }

}  // namespace ZazaVediv::Plonko::Tickets
