/*
 * Keeps typed values in one SQLite table, with a copy of all of them in memory. The constructor
 * loads every row into _values; Set, Remove and DeleteAll change only that map and note the full
 * key in _changedKeys. WriteChanges, run by the application's OnWriteFiles event or by
 * MigrateFrom, then brings the noted rows in line with the map in one transaction. The adapter on
 * trial reads the rows back from the database, and a collector compares them with what was set.
 */
#include "Framework/Services/Persistence/Adapters/SqlitePrefsAdapter.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Application.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Core/Error.h"
#include "Framework/Services/Persistence/Adapters/DevicePrefsAdapter.h"
#include "Framework/Services/Persistence/Sqlite/SqliteQueryBuilder.h"

namespace ZazaVediv::Framework::Services::Persistence::Adapters {
namespace {

using Engine::Application;
using namespace Sqlite;

constexpr const char* kTableName = "KeyValuePair";
constexpr int kRevision = 1;

// ToRow fills just one of the four value columns, and AllValues relies on the other three being
// null.
const std::vector<SqliteTable> kSchema = {{kTableName,
                                           {{"key", SqliteFieldType::String},
                                            {"type", SqliteFieldType::Int},
                                            {"stringValue", SqliteFieldType::String, true},
                                            {"intValue", SqliteFieldType::Int, true},
                                            {"boolValue", SqliteFieldType::Int, true},
                                            {"floatValue", SqliteFieldType::Float, true},
                                            {"updatedAt", SqliteFieldType::Int},
                                            {"revision", SqliteFieldType::Int}}}};

// What stands in the column "type", and the column that holds such a value.
struct DataType {
    const char* name;
    // Stored in the file, so a number must keep its meaning. It is not the place in StoredValue:
    // Long stands at place 1 but is stored as 4.
    int number;
    const char* column;
    StoredValue (*read)(const SqliteValue& value);
};

// Others may have written into the file.
template <class T>
const T& As(const SqliteValue& value) {
    if (const T* content = std::get_if<T>(&value)) return *content;
    throw Engine::FormatError("a value is of another type than its row says");
}

// Int, Long and Bool all come back from the database as 64-bit integers and are narrowed here.
// Unlike the readers for Float and String, this one has no meaning for null, which ends in the
// FormatError of As.
template <class T>
StoredValue Number(const SqliteValue& value) {
    return static_cast<T>(As<int64_t>(value));
}

// In the order of StoredValue.
constexpr DataType kTypes[] = {
    {"Int", 0, "intValue", Number<int32_t>},
    {"Long", 4, "intValue", Number<int64_t>},
    {"Float", 1, "floatValue",
     [](const SqliteValue& value) -> StoredValue {
         // The database has no other place for what is no number.
         return value.IsNull() ? std::nanf("") : static_cast<float>(As<double>(value));
     }},
    {"String", 2, "stringValue",
     [](const SqliteValue& value) -> StoredValue { return value.IsNull() ? std::string() : As<std::string>(value); }},
    {"Bool", 3, "boolValue", Number<bool>},
};

// Only for columns that the query has selected, which for AllValues are key, type and value: the
// result is used without a test for the end.
const SqliteValue& Find(const SqliteRow& row, std::string_view column) {
    return std::ranges::find(row, column, &SqliteRow::value_type::first)->second;
}

// The key, type and value of every row.
SqliteQueryBuilder AllValues() {
    SqliteQueryBuilder query;
    // COALESCE takes the first column that is not null, so one name serves all types: for an Int
    // 42 stringValue is null and intValue gives 42. The type has to come along, since 42 could as
    // well be a Long. If all four are null, the value is null too, which Float reads as NaN and
    // String as an empty text.
    query.Select(kTableName).Fields({"key", "type", "COALESCE(stringValue, intValue, boolValue, floatValue) AS value"});
    return query;
}

const DataType& TypeOf(const SqliteRow& row) {
    const auto number = As<int64_t>(Find(row, "type"));
    const auto* type = std::ranges::find(kTypes, number, &DataType::number);
    if (type == std::end(kTypes)) throw Engine::FormatError("a value of the unknown type " + std::to_string(number));
    return *type;
}

// Expects the key with its prefix. The place of the value in StoredValue picks the entry of
// kTypes, so a 64-bit 42 gives type 4 and intValue 42.
SqliteRow ToRow(const std::string& key, const StoredValue& value) {
    const DataType& type = kTypes[value.index()];
    return {{"key", key},
            {"type", type.number},
            {type.column, std::visit([](const auto& content) -> SqliteValue { return content; }, value)},
            {"updatedAt", Engine::DateTime::UtcNow().UnixSeconds()},
            {"revision", kRevision}};
}

// Every column named in kTypes has to be in the schema, because the search result is used
// unchecked.
std::string FieldTypeOf(const DataType& type) {
    return Engine::EnumName(std::ranges::find(kSchema.front().fields, type.column, &SqliteField::name)->type);
}

}  // namespace

// What was last written under each key. The first read after that has to give the same.
class SqlitePrefsAdapter::DataStatsCollector {
  public:
    void SetValue(const std::string& key, const StoredValue& value) {
        // The whole entry is replaced, which also sets isRead back to false, so the next read is
        // compared again.
        const bool isNew = _storage.insert_or_assign(key, DataCollection{value}).second;
        _log.Debug(isNew ? "Setting value for Key (FIRST TIME): {0}" : "Setting value for Key: {0}", key);
        Dump(key, value);
    }

    void GetValue(const std::string& key, const std::optional<StoredValue>& found) {
        const auto written = _storage.find(key);
        // Keys that were not set in this run are passed over, and so is every read after the
        // first, since exchange marks the entry as read.
        if (written == _storage.end() || std::exchange(written->second.isRead, true)) return;
        const StoredValue& value = written->second.value;
        // Compares the texts, not the types: an int 5 and a long 5 count as equal.
        if (found && ToText(*found) == ToText(value)) return;
        // When nothing was found, the type shown is that of the written value.
        _log.Error(
            "Value is not matching with the database value for Key: {0} FinalValue: {1} FinalValueType: {2} -> "
            "CompareValue: {3}",
            key, found ? ToText(*found) : "NULL", TypeName(found.value_or(value)), ToText(value));
        Dump(key, value);
    }

  private:
    struct DataCollection {
        StoredValue value;
        bool isRead = false;
    };

    static void Dump(const std::string& key, const StoredValue& value) {
        // Spares building all these texts when they would not be logged.
        if (!Log().IsLoggable(LogLevel::Debug)) return;
        const DataType& type = kTypes[value.index()];
        const bool* flag = std::get_if<bool>(&value);
        const StoredValue filtered = flag ? StoredValue(int32_t{*flag}) : value;  // as the database holds it
        Log().Debug(
            "[DataStatsCollector] Dump: { \n\tKey = {0}, \n\tValue = {1}, \n\tValueType = {2}, \n\tDataType = {3}, "
            "\n\tSqliteFieldName = {4}, \n\tSqliteFieldType = {5}, \n\tFilteredValue = {6}, "
            "\n\tFilteredValueType = {7}, \n\tRevision = {8} \n}\n",
            key, ToText(value), TypeName(value), type.name, type.column, FieldTypeOf(type), ToText(filtered),
            TypeName(filtered), kRevision);
    }

    const Logger& _log = Logger::Factory::Create("DataStatsCollector");
    std::map<std::string, DataCollection> _storage;
};

SqlitePrefsAdapter::SqlitePrefsAdapter(std::string prefix, const std::string& dbName)
    : _dataStatsCollector(std::make_unique<DataStatsCollector>()),
      _prefix(std::move(prefix)),
      _database(SqliteDatabase::GetPathToDatabaseFile(dbName), kSchema),
      _writing(Application::OnWriteFiles.Subscribe(nullptr, [this] { WriteChanges(); })) {
    for (const SqliteRow& row : _database.Query(AllValues())) {
        // The map holds the keys as they stand in the file, prefix included, and also those that
        // begin with another prefix.
        _values[As<std::string>(Find(row, "key"))] = ValueOf(row);
    }
}

// Defaulted here, below DataStatsCollector, because the unique_ptr needs the complete type to
// destroy it.
SqlitePrefsAdapter::~SqlitePrefsAdapter() = default;

// The table could hold other keys too, but with the same rule a key accepted here, unlike "a||b",
// can also be kept by DevicePrefsAdapter.
bool SqlitePrefsAdapter::CanHold(const std::string& key) const { return DevicePrefsAdapter::IsKey(key); }

// The flush argument is ignored; the value waits in memory for WriteChanges. The collector gets
// the key without the prefix, the map with it.
void SqlitePrefsAdapter::Set(const std::string& key, const StoredValue& value, bool) {
    _dataStatsCollector->SetValue(key, value);
    const auto [entry, isNew] = _values.try_emplace(_prefix + key, value);
    // An equal value causes no write and leaves updatedAt alone. The type counts here: an int 5 in
    // place of a long 5 is a change.
    if (!isNew && entry->second == value) return;
    entry->second = value;
    _changedKeys.insert(entry->first);
}

void SqlitePrefsAdapter::Remove(const std::string& key) {
    // The key is noted although it has left the map; that absence is what tells WriteChanges to
    // delete the row.
    if (_values.erase(_prefix + key) > 0) _changedKeys.insert(_prefix + key);
}

void SqlitePrefsAdapter::DeleteAll() {
    // Takes every loaded value, whatever its prefix. The exchange empties _values first, and the
    // loop runs over the old content.
    for (const auto& [key, value] : std::exchange(_values, {})) _changedKeys.insert(key);
}

// Answers from memory and leaves the collector's comparison unused.
std::optional<StoredValue> SqlitePrefsAdapter::Known(const std::string& key) const {
    const auto found = _values.find(_prefix + key);
    return found == _values.end() ? std::nullopt : std::optional(found->second);
}

// The value passes through unchanged; a difference is only logged.
std::optional<StoredValue> SqlitePrefsAdapter::Checked(const std::string& key, std::optional<StoredValue> value) const {
    _dataStatsCollector->GetValue(key, value);
    return value;
}

std::vector<std::string> SqlitePrefsAdapter::GetKeys() const {
    std::vector<std::string> keys;
    // With the prefix "p_" the key "p_gold" is given as "gold", while one without the prefix is
    // given whole.
    for (const auto& [key, value] : _values) keys.push_back(key.substr(key.starts_with(_prefix) ? _prefix.size() : 0));
    return keys;
}

// The source is marked only once all is on the disk here.
void SqlitePrefsAdapter::MigrateFrom(IDataStoreAdapter& source, bool force) {
    const std::string name = Engine::Text::TypeName(typeid(source).name());
    // Any value under the marker counts, even false; force skips this test.
    if (!force && source.Get(MigrationCompletedKey)) return Log().Warn("Adapter {0} already migrated", name);
    const std::vector<std::string> keys = source.GetKeys();
    if (keys.empty()) return Log().Warn("There is no data to migrate from {0}", name);
    Log().Debug("Starting migration process for adapter {0}", name);
    for (const std::string& key : keys) {
        // Overwrites what is already here under the same key. Keys that the source lists but has
        // no value for are left out.
        if (const auto value = source.Get(key)) Set(key, *value, false);
    }
    // Needed before WriteChanges, which would otherwise return at once when every copied value was
    // already here, without flushing.
    _flushAsked = true;
    WriteChanges();
    // Also true when WriteChanges put the work off after an earlier failure. The source then stays
    // unmarked, and a later call copies everything again.
    if (_hasFailed) return;
    Log().Debug("Marking adapter as migrated.");
    source.Set(MigrationCompletedKey, true, false);
    source.PersistData(Engine::Flush::No);
}

// A failure outranks waiting work. A requested flush alone already counts as underway, even with
// no changed keys.
Engine::Saving SqlitePrefsAdapter::GetSaving() const {
    if (_hasFailed) return Engine::Saving::Failing;
    return _changedKeys.empty() && !_flushAsked ? Engine::Saving::Done : Engine::Saving::Underway;
}

void SqlitePrefsAdapter::WriteChanges() {
    _flushAsked |= Application::IsQuitting();  // who copies the file then has all
    if (_changedKeys.empty() && !_flushAsked) return;
    // After a failure nothing is tried until the application allows it; meanwhile the changes keep
    // gathering in _changedKeys.
    if (_hasFailed && !Application::IsTimeToRetryWriting()) return;
    // Only keys are noted, so the map as it is now decides between replacing and deleting. Several
    // changes to one key cost a single write.
    const auto write = [this](const std::string& key) {
        if (const auto value = _values.find(key); value != _values.end()) {
            return _database.ReplaceRowInTable(kTableName, ToRow(key, value->second)) == 1;
        }
        // Deleting no row is a success too: a key that was set and removed between two writes
        // never had one.
        return _database.DeleteRowInTable(kTableName, "key", key) >= 0;
    };
    // The first key that fails ends the loop and makes the transaction fail, and then no flush is
    // tried. With no changed keys all_of is true, so a flush that was merely asked for still runs.
    _hasFailed = !_database.Transaction([&] { return std::ranges::all_of(_changedKeys, write); }) ||
                 (_flushAsked && !_database.Flush());
    // Both the keys and the flush request are kept, so the next attempt repeats everything. Rows
    // that were already written are just replaced again.
    if (_hasFailed) return;
    _changedKeys.clear();
    _flushAsked = false;
}

// Asks the database and not the map, so changes that still wait for WriteChanges do not show here.
std::optional<SqliteRow> SqlitePrefsAdapter::Row(const std::string& key) const {
    const auto rows = _database.Query(AllValues().Where().Expr("key").Equals(_prefix + key).End());
    return rows.empty() ? std::nullopt : std::optional(rows[0]);
}

StoredValue SqlitePrefsAdapter::ValueOf(const SqliteRow& row) { return TypeOf(row).read(Find(row, "value")); }

std::optional<StoredValue> SqlitePrefsAdapterFuture::Get(const std::string& key) const {
    // The answer from memory does not use up the one comparison after a write; that is saved for
    // the first read that really comes from the database.
    if (!IsWritten(key)) return Known(key);
    const auto row = Row(key);
    return Checked(key, row ? std::optional(ValueOf(*row)) : std::nullopt);
}

void SqlitePrefsAdapterFuture::FillPayloadForKey(const std::string& key,
                                                 Engine::OrderedMap<std::string>& payload) const {
    // Reads the row without Checked, so that making a report does not count as the first read.
    const auto row = Row(key);
    if (!row) {
        // Also the answer for a value that so far exists only in memory.
        payload.emplace_back("data", "N/A");
        return;
    }
    const StoredValue value = ValueOf(*row);
    const DataType& type = TypeOf(*row);
    payload.insert(payload.end(), {{"data", ToText(value)},
                                   {"data_type", std::string(TypeName(value))},
                                   {"sqlite_field_name", type.column},
                                   {"sqlite_field_type", FieldTypeOf(type)},
                                   {"data_revision", std::to_string(kRevision)}});
}

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
