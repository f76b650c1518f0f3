/*
 * Derives the command that creates a table from its declared fields, and checks rows and key names
 * against the same fields. The checks return a message instead of throwing, and nothing when all
 * fits. The first field is the primary key, so a table needs at least one field.
 */
#include "Framework/Services/Persistence/Sqlite/SqliteTable.h"

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework::Sqlite {
namespace {

using Engine::Text::Format;

const char* NativeType(SqliteFieldType type) {
    // In the order of SqliteFieldType, which serves as the index: Float is 2 and gives REAL.
    constexpr const char* kNames[] = {"UNDEFINED", "INTEGER", "REAL", "TEXT"};
    return Engine::RowOf(kNames, type);
}

}  // namespace

std::string SqliteTable::GetCreateCommand() const {
    std::string columns;
    for (const SqliteField& field : fields) {
        // Fields "id" of type Int and a nullable "name" of type String give "'id' INTEGER PRIMARY
        // KEY, 'name' TEXT NULL".
        const bool isKey = &field == &fields.front();
        columns += Format("{0}'{1}' {2} {3}", isKey ? "" : ", ", field.name, NativeType(field.type),
                          isKey              ? "PRIMARY KEY"
                          : field.isNullable ? "NULL"
                                             : "NOT NULL");
    }
    return Format("CREATE TABLE IF NOT EXISTS '{0}' ({1});", name, columns);
}

std::optional<std::string> SqliteTable::ValidateSchema(const SqliteRow& row) const {
    for (const auto& [fieldName, value] : row) {
        const auto declared = std::ranges::find(fields, fieldName, &SqliteField::name);
        if (declared == fields.end()) {
            return Format("[SQLITE] schema validation failed in table {0}: field {1} not found", name, fieldName);
        }
        const auto type = static_cast<SqliteFieldType>(value.index());  // both have the same order
        // The match is exact: a whole number is refused for a Float field. NULL passes even where
        // the column is NOT NULL.
        if (!value.IsNull() && type != declared->type) {
            return Format("[SQLITE] type {0} for field {1} in table {2} does not match expected type {3}",
                          Engine::EnumName(type), fieldName, name, Engine::EnumName(declared->type));
        }
    }
    return std::nullopt;
}

std::optional<std::string> SqliteTable::ValidatePrimaryKey(const std::string& fieldName) const {
    if (fieldName == fields.front().name) return std::nullopt;
    return Format("[SQLITE] schema validation failed in table {0}: index {1} does not match primary key {2}", name,
                  fieldName, fields.front().name);
}

}  // namespace ZazaVediv::Framework::Sqlite
