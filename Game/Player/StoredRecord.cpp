/*
 * Fetches a record's text from the game's store, and moves a text that its reader refuses to a
 * spare key, which leaves the record's own key free.
 */
#include "Game/Player/StoredRecord.h"

#include "Engine/Core/Log.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Plonko {

std::string StoredRecord::Text(const std::string& key) { return GameServices::GetDB().GetString(key); }

void StoredRecord::SetAside(const std::string& key, const std::string& text, const std::string& reason) {
    auto& db = GameServices::GetDB();
    std::string place = key + "_unreadable";
    // The first spare key has no number, the next ones end in 2, 3 and so on.
    for (int i = 2; db.HasKey(place); ++i) place = key + "_unreadable" + std::to_string(i);
    db.Remove(key);
    db.SetString(place, text, true);
    Engine::Log::Error("The stored \"{0}\" cannot be read and is kept as \"{1}\": {2}", key, place, reason);
}

}  // namespace ZazaVediv::Plonko
