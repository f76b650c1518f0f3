#include "Framework/Services/Persistence/Adapters/SqlitePrefsAdapter.h"

#include <algorithm>
#include <cmath>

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

template <class T>
StoredValue Number(const SqliteValue& value) {
    return static_cast<T>(As<int64_t>(value));
}

// In the order of StoredValue.
constexpr DataType kTypes[] = {
    {0, "intValue", Number<int32_t>},
    {4, "intValue", Number<int64_t>},
    {1, "floatValue",
     [](const SqliteValue& value) -> StoredValue {
         // The database has no other place for what is no number.
         return value.IsNull() ? std::nanf("") : static_cast<float>(As<double>(value));
     }},
    {2, "stringValue",
     [](const SqliteValue& value) -> StoredValue { return value.IsNull() ? std::string() : As<std::string>(value); }},
    {3, "boolValue", Number<bool>},
};

const SqliteValue& Find(const SqliteRow& row, std::string_view column) {
    return std::ranges::find(row, column, &SqliteRow::value_type::first)->second;
}

// The key, type and value of every row.
SqliteQueryBuilder AllValues() {
    SqliteQueryBuilder query;
    query.Select(kTableName).Fields({"key", "type", "COALESCE(stringValue, intValue, boolValue, floatValue) AS value"});
    return query;
}

const DataType& TypeOf(const SqliteRow& row) {
    const auto number = As<int64_t>(Find(row, "type"));
    const auto* type = std::ranges::find(kTypes, number, &DataType::number);
    if (type == std::end(kTypes)) throw Engine::FormatError("a value of the unknown type " + std::to_string(number));
    return *type;
}

SqliteRow ToRow(const std::string& key, const StoredValue& value) {
    const DataType& type = kTypes[value.index()];
    return {{"key", key},
            {"type", type.number},
            {type.column, std::visit([](const auto& content) -> SqliteValue { return content; }, value)},
            {"updatedAt", Engine::DateTime::UtcNow().UnixSeconds()},
            {"revision", kRevision}};
}

}  // namespace

SqlitePrefsAdapter::SqlitePrefsAdapter(const std::string& dbName)
    : _database(SqliteDatabase::GetPathToDatabaseFile(dbName), kSchema),
      _writing(Application::OnWriteFiles.Subscribe(nullptr, [this] { WriteChanges(); })) {
    for (const SqliteRow& row : _database.Query(AllValues())) {
        _values[As<std::string>(Find(row, "key"))] = ValueOf(row);
    }
}

bool SqlitePrefsAdapter::CanHold(const std::string& key) const { return DevicePrefsAdapter::IsKey(key); }

void SqlitePrefsAdapter::Set(const std::string& key, const StoredValue& value, bool) {
    const auto [entry, isNew] = _values.try_emplace(key, value);
    if (!isNew && entry->second == value) return;
    entry->second = value;
    _changedKeys.insert(key);
}

void SqlitePrefsAdapter::Remove(const std::string& key) {
    if (_values.erase(key) > 0) _changedKeys.insert(key);
}

void SqlitePrefsAdapter::DeleteAll() {
    for (const std::string& key : GetKeys()) Remove(key);
}

std::optional<StoredValue> SqlitePrefsAdapter::Get(const std::string& key) const {
    const auto found = _values.find(key);
    return found == _values.end() ? std::nullopt : std::optional(found->second);
}

std::vector<std::string> SqlitePrefsAdapter::GetKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : _values) keys.push_back(key);
    return keys;
}

Engine::Saving SqlitePrefsAdapter::GetSaving() const {
    if (_hasFailed) return Engine::Saving::Failing;
    return _changedKeys.empty() && !_flushAsked ? Engine::Saving::Done : Engine::Saving::Underway;
}

void SqlitePrefsAdapter::WriteChanges() {
    _flushAsked |= Application::IsQuitting();  // who copies the file then has all
    if (_changedKeys.empty() && !_flushAsked) return;
    if (_hasFailed && !Application::IsTimeToRetryWriting()) return;
    const auto write = [this](const std::string& key) {
        if (const auto value = SqlitePrefsAdapter::Get(key)) {
            return _database.ReplaceRowInTable(kTableName, ToRow(key, *value)) == 1;
        }
        return _database.DeleteRowInTable(kTableName, "key", key) >= 0;
    };
    _hasFailed = !_database.Transaction([&] { return std::ranges::all_of(_changedKeys, write); }) ||
                 (_flushAsked && !_database.Flush());
    if (_hasFailed) return;
    _changedKeys.clear();
    _flushAsked = false;
}

std::optional<SqliteRow> SqlitePrefsAdapter::Row(const std::string& key) const {
    const auto rows = _database.Query(AllValues().Where().Expr("key").Equals(key).End());
    return rows.empty() ? std::nullopt : std::optional(rows[0]);
}

StoredValue SqlitePrefsAdapter::ValueOf(const SqliteRow& row) { return TypeOf(row).read(Find(row, "value")); }

std::optional<StoredValue> SqlitePrefsAdapterFuture::Get(const std::string& key) const {
    if (!IsWritten(key)) return SqlitePrefsAdapter::Get(key);
    const auto row = Row(key);
    return row ? std::optional(ValueOf(*row)) : std::nullopt;
}

void SqlitePrefsAdapterFuture::FillPayloadForKey(const std::string& key,
                                                 Engine::OrderedMap<std::string>& payload) const {
    const auto row = Row(key);
    if (!row) {
        payload.emplace_back("data", "N/A");
        return;
    }
    const StoredValue value = ValueOf(*row);
    const char* column = TypeOf(*row).column;
    const auto field = std::ranges::find(kSchema.front().fields, column, &SqliteField::name);
    payload.insert(payload.end(), {{"data", ToText(value)},
                                   {"data_type", std::string(TypeName(value))},
                                   {"sqlite_field_name", column},
                                   {"sqlite_field_type", Engine::EnumName(field->type)},
                                   {"data_revision", std::to_string(kRevision)}});
}

}  // namespace ZazaVediv::Framework::Services::Persistence::Adapters
