/*
 * Keeps the ids as one JSON list under the key, loaded anew for every question and written back
 * whole and flushed with every addition.
 */
#include "Framework/Services/Persistence/GivenOnce.h"

#include <algorithm>

#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework::Services::Persistence {
namespace {

using Ids = std::vector<std::string>;

// More than can be on their way at once.
constexpr size_t kMostIds = 1000;

}  // namespace

bool GivenOnce::WasGiven(IPersistencyService& db, const std::string& id) const {
    return !id.empty() && std::ranges::count(StoredRecord::Load<Ids>(db, _key), id) > 0;
}

void GivenOnce::NoteGiven(IPersistencyService& db, const std::string& id) const {
    auto given = StoredRecord::Load<Ids>(db, _key);
    // New ids go to the end, so the first is the oldest: with 1000 stored, it makes room.
    if (given.size() >= kMostIds) given.erase(given.begin());
    given.push_back(id);
    db.SetString(_key, Engine::ToJson(given), true);
}

}  // namespace ZazaVediv::Framework::Services::Persistence
