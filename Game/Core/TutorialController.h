#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Plonko {

class TutorialController {
  public:
    // Tickets let a guided purchase pass that the player could not pay for. A new controller begins without any.
    static void AddTicket(const std::string& name);
    static void RemoveTicket(std::string_view name);
    static bool HasTicket(std::string_view name);
};

}  // namespace ZazaVediv::Plonko
