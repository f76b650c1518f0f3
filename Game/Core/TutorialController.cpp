/*
 * Keeps the names of the granted tickets in one set for the whole program. A name counts once:
 * adding it again changes nothing, and one removal takes it away. Removing an unknown name does
 * nothing.
 */
#include "Game/Core/TutorialController.h"

#include <set>

#include "Engine/Core/Log.h"

namespace ZazaVediv::Plonko {
namespace {

std::set<std::string, std::less<>> tickets;

}  // namespace

void TutorialController::AddTicket(const std::string& name) {
    Engine::Log::Plain("ADD TICKET : {0}", name);
    tickets.insert(name);
}

void TutorialController::RemoveTicket(std::string_view name) {
    if (const auto ticket = tickets.find(name); ticket != tickets.end()) tickets.erase(ticket);
}

bool TutorialController::HasTicket(std::string_view name) { return tickets.contains(name); }

}  // namespace ZazaVediv::Plonko
