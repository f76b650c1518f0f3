#pragma once

#include <optional>
#include <string>
#include <type_traits>

#include "Engine/Core/Error.h"
#include "Engine/Records/Json.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework::Services::Persistence {

// Records that are stored as JSON, each under a key of its own. One that cannot be read must neither stop the start nor
// be lost: its text moves to a free key beside its own, the log tells of it, and what the reserve copy has takes its
// place. Without that, it counts as absent from then on.
class StoredRecord {
  public:
    // The record; nothing when there is none.
    template <class Record>
    static std::optional<Record> Find(IPersistencyService& db, const std::string& key) {
        return Find(db, key, Engine::FromJson<Record>);
    }
    // The record; a new one when there is none.
    template <class Record>
    static Record Load(IPersistencyService& db, const std::string& key) {
        return Find<Record>(db, key).value_or(Record{});
    }
    // For records that are more than their JSON: `read` makes them of the text, and refuses it with a FormatError.
    template <class Read>
    static auto Find(IPersistencyService& db, const std::string& key, Read read)
        -> std::optional<std::invoke_result_t<Read, std::string>> {
        const std::string text = db.GetString(key);
        if (text.empty() || text == "null") return std::nullopt;
        try {
            return read(text);
        } catch (const Engine::FormatError& error) {
            SetAside(db, key, text, error.what());
        }
        const std::string reserve = db.GetReserve(key);
        if (reserve.empty() || reserve == text) return std::nullopt;
        db.SetString(key, reserve, true);
        return Find(db, key, read);
    }
    // For what the player would miss: he is told when it is lost.
    template <class Read>
    static auto FindOrTell(IPersistencyService& db, const std::string& key, Read read) {
        const bool wasThere = db.HasKey(key);
        auto record = Find(db, key, read);
        if (wasThere && !db.HasKey(key)) db.SetBool(RecordLostKey, true, true);
        return record;
    }

  private:
    static void SetAside(IPersistencyService& db, const std::string& key, const std::string& text, const char* reason);
};

}  // namespace ZazaVediv::Framework::Services::Persistence

namespace ZazaVediv::Framework {
using Services::Persistence::StoredRecord;
}
