#pragma once

#include <string>
#include <string_view>

// A ticket allows a purchase within a tutorial that the player can't afford. Tickets outlive every screen and battle,
// but not the program. Screens find them under "ticket.name".
namespace ZazaVediv::Plonko::Tickets {

void Add(const std::string& name);
void Remove(std::string_view name);
bool Has(std::string_view name);

// What the player has earned and not had yet: should the program end before, the next battle begins with a ticket for
// it.
void SetOwed(std::string_view name, bool owed);
bool IsOwed(std::string_view name);

}  // namespace ZazaVediv::Plonko::Tickets
