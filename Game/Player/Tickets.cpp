/*
 * Keeps tickets in memory and the owed marks in the database, so only the marks survive a restart.
 * Add and Remove also tell the screens.
 */
#include "Game/Player/Tickets.h"

#include <set>

#include "Engine/Core/Log.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/DataBinding/UiContext.h"

namespace ZazaVediv::Plonko::Tickets {

static std::set<std::string, std::less<>> tickets;

static std::string KeyOf(std::string_view name) { return "owed_" + std::string(name); }

void Add(const std::string& name) {
    Engine::Log::Plain("ADD TICKET : {0}", name);
    tickets.insert(name);
    WriteUi({{name, true}}, "ticket.");
}

void Remove(std::string_view name) {
    // The set's std::less<> lets find take a string_view without building a string.
    if (const auto ticket = tickets.find(name); ticket != tickets.end()) tickets.erase(ticket);
    // Using up a ticket settles the debt as well, or the next battle would grant it again.
    SetOwed(name, false);
    WriteUi({{name, false}}, "ticket.");
}

bool Has(std::string_view name) { return tickets.contains(name); }

void SetOwed(std::string_view name, bool owed) {
    // Writes to the database only when the mark changes.
    if (owed != IsOwed(name)) GameServices::GetDB().SetBool(KeyOf(name), owed, true);
}
bool IsOwed(std::string_view name) { return GameServices::GetDB().GetBool(KeyOf(name)); }

}  // namespace ZazaVediv::Plonko::Tickets
