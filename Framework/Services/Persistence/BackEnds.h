#pragma once

#include <memory>
#include <vector>

namespace ZazaVediv::Framework {

namespace Services::Persistence::Adapters {
class IDataStoreAdapter;
}

// "storage" in the settings: where the player's record lies.
enum class Storage {
    Preferences,
    Sqlite,
    SqliteOnTrial  // in the preferences; the database gets every write too, and differences are reported
};

// Set in the player's record when its last state turned out damaged, until he knows.
inline constexpr const char* RecordLostKey = "record_lost";

// Opens what the setting names. If the record lies elsewhere, because the setting was another one, it moves there
// first. Throws when an existing store cannot be read.
std::vector<std::shared_ptr<Services::Persistence::Adapters::IDataStoreAdapter>> OpenBackEnds();
std::vector<std::shared_ptr<Services::Persistence::Adapters::IDataStoreAdapter>> OpenBackEnds(Storage storage);

}  // namespace ZazaVediv::Framework
