#pragma once

#include <string>
#include <string_view>

// Tickets let a guided purchase pass that the player could not pay for. They outlive every screen and battle, but not
// the program.
namespace ZazaVediv::Plonko::Tickets {

void Add(const std::string& name);
void Remove(std::string_view name);
bool Has(std::string_view name);

}  // namespace ZazaVediv::Plonko::Tickets
