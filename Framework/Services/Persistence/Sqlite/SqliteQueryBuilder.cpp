/*
 * Writes the collected clauses as one command, in the order that SQL demands and not that of the
 * calls.
 */
#include "Framework/Services/Persistence/Sqlite/SqliteQueryBuilder.h"

namespace ZazaVediv::Framework::Sqlite {

SqliteCommand SelectClauses::GetCommand() const {
    const auto of = [](const auto&... parts) { return SqliteCommand::Of(parts...); };
    const auto join = [](const auto& parts, const char* separator) { return SqliteCommand::Join(parts, separator); };

    SqliteCommand all = of("SELECT ", fields.empty() ? of("* ") : join(fields, ", "), "\nFROM ", table);
    for (const SqliteCommand& each : joins) all = of(all, "\n", each, " ");
    if (!conditions.empty()) {
        // Conditions carry their own operator, and the first must lose it: "AND a = 1" and "AND b
        // = 2" become "a = 1 AND b = 2".
        all = of(all, "\nWHERE \n\t", join(conditions, "\n\t").WithoutLeadingOperator(), " ");
    }
    if (!groupBy.empty()) all = of(all, "\nGROUP BY \n\t", join(groupBy, ", "), "\n ");
    if (!having.empty()) all = of(all, "\nHAVING \n\t", join(having, "\n\t").WithoutLeadingOperator(), " ");
    if (!orderBy.empty()) all = of(all, "\nORDER BY \n\t", join(orderBy, ", "), " ");
    if (limitFirst) all = of(all, "\nLIMIT ", std::to_string(*limitFirst));
    if (limitFirst && limitSkip > 0) all = of(all, ", ", std::to_string(limitSkip));
    // Recursive, so a chain of any length is written. SQLite takes ORDER BY and LIMIT only after
    // the last SELECT of such a chain.
    if (combined) all = of(all, "\n", combineKeyword, "\n", combined->GetCommand(), "\n");
    else all = of(all, "\n\n");
    return all;
}

}  // namespace ZazaVediv::Framework::Sqlite
