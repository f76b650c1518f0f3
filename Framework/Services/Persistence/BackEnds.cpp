#include "Framework/Services/Persistence/BackEnds.h"

#include <filesystem>

#include "Engine/Core/Error.h"
#include "Engine/Files/Files.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"
#include "Framework/Services/Persistence/Adapters/SqlitePrefsAdapter.h"

namespace ZazaVediv::Framework {
namespace {

using namespace Services::Persistence::Adapters;
using Services::Persistence::StoredValue;

const std::string kMoves = IDataStoreAdapter::MigrationCompletedKey;

int32_t MovesTo(const IDataStoreAdapter& store) {
    const StoredValue moves = store.Get(kMoves).value_or(0);
    return std::holds_alternative<int32_t>(moves) ? std::get<int32_t>(moves) : 0;
}

// Older clients moved it only once, to the database, and left a bool behind.
bool HasLeft(const DevicePrefsAdapter& preferences) {
    return preferences.GetKeys().empty() || std::holds_alternative<bool>(preferences.Get(kMoves).value_or(0));
}

bool IsInDatabase(const SqlitePrefsAdapter& database, const DevicePrefsAdapter& preferences) {
    return !database.GetKeys().empty() && (HasLeft(preferences) || MovesTo(database) > MovesTo(preferences));
}

template <class Adapter>
std::string PathTo() {
    return Sqlite::SqliteDatabase::GetPathToDatabaseFile(Adapter::DbName);
}

// A damaged one is set aside, and what the preferences still have counts.
template <class Adapter>
std::shared_ptr<Adapter> Open(bool& isDamaged) {
    try {
        return std::make_shared<Adapter>();
    } catch (const Engine::FormatError& damage) {
        Engine::SetAside(PathTo<Adapter>(), "unreadable", damage.what());
        isDamaged = true;
        return std::make_shared<Adapter>();
    }
}

// Of the record only: the preferences hold other things too.
void Empty(IDataStoreAdapter& store) {
    for (const std::string& key : store.GetKeys()) store.Remove(key);
}

// The new store takes the record and its number in one step, at the end of the frame: the record has moved whole, or it
// is where it was.
void Move(const IDataStoreAdapter& source, IDataStoreAdapter& target) {
    const std::vector<std::string> keys = source.GetKeys();
    if (keys.empty()) return;
    Empty(target);
    for (const std::string& key : keys) {
        if (const auto value = source.Get(key)) target.Set(key, *value, false);
    }
    target.Set(kMoves, MovesTo(source) + 1, true);
    Logger::Of<IDataStoreAdapter>().Info("The player's record moves to another store.");
}

}  // namespace

std::vector<std::shared_ptr<IDataStoreAdapter>> OpenBackEnds() {
    return OpenBackEnds(Engine::Settings::Get<Storage>("storage"));
}

std::vector<std::shared_ptr<IDataStoreAdapter>> OpenBackEnds(Storage storage) {
    const auto preferences = std::make_shared<DevicePrefsAdapter>();
    const bool arePreferencesLost = Engine::PreferenceStore::Instance().WasLost();
    bool isLost = false;
    if (storage == Storage::Sqlite) {
        const auto database = Open<SqlitePrefsAdapter>(isLost);
        isLost |= arePreferencesLost && database->GetKeys().empty();
        if (!IsInDatabase(*database, *preferences)) Move(*preferences, *database);
        if (isLost) database->Set(RecordLostKey, true, true);
        return {database};
    }
    if (std::filesystem::exists(PathTo<SqlitePrefsAdapter>())) {
        const auto database = Open<SqlitePrefsAdapter>(isLost);
        isLost &= MovesTo(*preferences) == 0;  // it may have had the newer record
        if (IsInDatabase(*database, *preferences)) Move(*database, *preferences);
    }
    if (isLost || arePreferencesLost) preferences->Set(RecordLostKey, true, true);
    if (storage == Storage::Preferences) return {preferences};
    const auto onTrial = Open<SqlitePrefsAdapterFuture>(isLost);
    Empty(*onTrial);  // of what earlier trials left; it gets everything anew
    return {preferences, onTrial};
}

}  // namespace ZazaVediv::Framework
