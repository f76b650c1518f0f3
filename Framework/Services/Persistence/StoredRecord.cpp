/*
 * Moves the text of an unreadable record to a free key, which leaves its own key vacant.
 */
#include "Framework/Services/Persistence/StoredRecord.h"

#include "Engine/Core/Log.h"

namespace ZazaVediv::Framework::Services::Persistence {

void StoredRecord::SetAside(IPersistencyService& db, const std::string& key, const std::string& text,
                            const char* reason) {
    std::string place = key + "_unreadable";
    // For "stats" tries "stats_unreadable", then "stats_unreadable2", so that no text set aside
    // earlier is overwritten.
    for (int i = 2; db.HasKey(place); ++i) place = key + "_unreadable" + std::to_string(i);
    db.Remove(key);
    db.SetString(place, text, true);
    Engine::Log::Error("The stored \"{0}\" cannot be read and is kept as \"{1}\": {2}", key, place, reason);
}

}  // namespace ZazaVediv::Framework::Services::Persistence
