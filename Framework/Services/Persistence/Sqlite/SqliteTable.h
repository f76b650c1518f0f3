#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Json.h"
#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"

namespace ZazaVediv::Framework::Sqlite {

enum class SqliteFieldType { Undefined, Int, Float, String };

struct SqliteField {
    std::string name;
    SqliteFieldType type;
    bool isNullable = false;
};

// The columns of a row with their values.
using SqliteRow = Engine::OrderedMap<SqliteValue>;

// What a table looks like: its name and columns, the primary key first.
struct SqliteTable {
    std::string name;
    std::vector<SqliteField> fields;

    std::string GetCreateCommand() const;
    // Why the table cannot take these values, if it cannot. Columns may be missing, and NULL fits every type.
    std::optional<std::string> ValidateSchema(const SqliteRow& row) const;
    std::optional<std::string> ValidatePrimaryKey(const std::string& fieldName) const;
};

}  // namespace ZazaVediv::Framework::Sqlite
