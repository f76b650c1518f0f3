#pragma once

#include <string>

#include "Framework/Services/Persistence/Sqlite/SqliteQueryBuilder.h"

namespace ZazaVediv::Framework::Sqlite {

// The rows of one table, whole. What asks for more is put together with a SqliteQueryBuilder.
struct SqliteQuery : ISqliteCommandBuilder {
    explicit SqliteQuery(std::string tableName) : tableName(std::move(tableName)) {}

    SqliteCommand GetCommand() const override {
        const bool isAscending = orderType == OrderType::ASC;
        return SqliteCommand::Of(
            "SELECT * FROM ", tableName,
            condition.Text().empty() ? SqliteCommand() : SqliteCommand::Of(" WHERE ", condition),
            orderByFieldName.empty() ? "" : " ORDER BY " + orderByFieldName + (isAscending ? " ASC" : " DESC"),
            limit > 0 ? " LIMIT " + std::to_string(limit) : "", ";");
    }

    std::string tableName;
    std::string orderByFieldName;  // empty for no order
    OrderType orderType = OrderType::ASC;
    int limit = 0;            // none from 0 down
    SqliteCommand condition;  // all rows when it is empty
};

}  // namespace ZazaVediv::Framework::Sqlite
