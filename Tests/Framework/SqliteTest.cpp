/*
 * Checks the SQLite layer against a real database file: the text that the query builders produce,
 * the rows those queries find, and how the database answers changes it can't make. Most builder
 * tests are tables of cases, in which a function fills a fresh builder, the text is compared to
 * the last space and line break, and the query is then run. The fixture fills two small tables in
 * a temporary folder, and the expected rows follow from that data. Queries that fail throw, while
 * failed changes return -1 and leave the tables as they were.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Error.h"
#include "Engine/Files/Folders.h"
#include "Framework/Services/Persistence/Sqlite/SqliteDatabase.h"
#include "Framework/Services/Persistence/Sqlite/SqliteQuery.h"
#include "Framework/Services/Persistence/Sqlite/SqliteQueryBuilder.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework::Sqlite;

namespace {

// The third value lets a field be NULL: a user may lack a type, but not an email.
const std::vector<SqliteTable> kTables = {
    {"user", {{"id", SqliteFieldType::Int}, {"email", SqliteFieldType::String}, {"type", SqliteFieldType::Int, true}}},
    {"stats", {{"id", SqliteFieldType::Int}, {"user_id", SqliteFieldType::Int}, {"play_count", SqliteFieldType::Int}}},
};

// User 1 has two stats rows, user 2 has one and user 3 none, which the joins and sums below count
// on. User 2 is written without a type, so it reads as NULL.
struct SqliteDatabaseTest : testing::Test {
    SqliteDatabaseTest() {
        database.ReplaceRowsInTable("user", {{{"id", 1}, {"email", "it's me"}, {"type", 1}},
                                             {{"id", 2}, {"email", "b@b"}},
                                             {{"id", 3}, {"email", "c@c"}, {"type", 2}}});
        database.ReplaceRowsInTable("stats", {{{"id", 1}, {"user_id", 1}, {"play_count", 9000}},
                                              {{"id", 2}, {"user_id", 1}, {"play_count", 1}},
                                              {{"id", 3}, {"user_id", 2}, {"play_count", 70}}});
    }

    // All that the query finds: "1, b@b; 2, NULL".
    std::string Found(const ISqliteCommandBuilder& query) const {
        std::string all;
        for (const SqliteRow& row : database.Query(query)) {
            for (const auto& [name, value] : row) {
                // Finds the last column by its address, not its name, so two columns of the same
                // name can't confuse it. Values are written as SQL, with text in quotes: the first
                // user gives "1, 'it''s me', 1; ".
                all += SqliteCommand::Of(value).ToText() + (&name == &row.back().first ? "; " : ", ");
            }
        }
        return all;
    }

    // Declared before the database, which needs its path, and so destroyed after it, once the file
    // is no longer in use.
    TemporaryFolder folder;
    SqliteDatabase database{folder / "test.db", kTables};
};

struct Case {
    const char* text;
    // Null means that the text is compared but the query isn't run; an empty string means that it
    // runs and finds no rows.
    const char* found;
    std::function<void(SqliteQueryBuilder&)> build;
};

}  // namespace

TEST_F(SqliteDatabaseTest, QueriesReadAsWrittenByHandAndFindTheirRows) {
    using enum OrderType;
    const Case cases[] = {
        {"SELECT * \nFROM user\n\n", "1, 'it''s me', 1; 2, 'b@b', NULL; 3, 'c@c', 2; ",
         [](auto& query) { query.Select("user"); }},
        {"SELECT u.id, u.email\nFROM user u\nORDER BY \n\tu.email ASC, u.id DESC \nLIMIT 1, 5\n\n",
         "3, 'c@c'; 1, 'it''s me'; ",
         [](auto& query) {
             query.Select("user", "u").Fields().Batch("u", {"id", "email"}).End();
             // Limit takes the offset first. Sorted by email the ids are 2, 3, 1; skipping one
             // leaves 3 and 1.
             query.OrderBy().Asc("u.email").Desc("u.id").End().Limit(1, 5);
         }},
        {"SELECT * \nFROM stats\nWHERE \n\tuser_id = 1 \nUNION\nSELECT * \nFROM stats\nWHERE \n\tuser_id = 2 \n\n\n",
         "1, 1, 9000; 2, 1, 1; 3, 2, 70; ",
         [](auto& query) {
             query.Select("stats").Where({"user_id = 1"}).Union().Select("stats").Where({"user_id = 2"}).End();
         }},
        {"SELECT * \nFROM stats\nWHERE \n\tuser_id IN (SELECT id\nFROM user\nLIMIT 5\n\n) \n\n",
         "1, 1, 9000; 2, 1, 1; 3, 2, 70; ",
         [](auto& query) {
             // The first End closes the inner query and its bracket, the second the outer
             // condition.
             query.Select("stats").Where().Expr("user_id").In().Select("user").Fields({"id"}).Limit(5).End().End();
         }},
        {"SELECT user_id, SUM(play_count) AS play_count\nFROM stats\nGROUP BY \n\tuser_id\n \n"
         "HAVING \n\tSUM(play_count) > 9000 \n\n",
         "1, 9001; ",
         [](auto& query) {
             query.Select("stats").Fields().Field("user_id").Sum("play_count", "play_count").End();
             // User 1 has 9000 + 1 = 9001 plays and just passes; user 2 has 70.
             query.GroupBy("user_id").Having().Sum("play_count").GreaterThan(9000).End();
         }},
        {"SELECT COUNT(s.id) AS n\nFROM user u\nLEFT JOIN stats s ON (s.user_id = u.id)  \n"
         "WHERE \n\tu.email = 'it''s me' OR u.type = 2 OR u.type = 3 AND (u.id < 9 AND u.id != 7) \n\n",
         "2; ",
         [](auto& query) {
             query.Select("user", "u").Fields().Count("s.id", "n").End();
             // The left join keeps user 3, who has no stats, with a NULL s.id. COUNT skips NULL,
             // so the two rows of user 1 give 2.
             query.LeftJoin("stats", "s").Expr("s.user_id").Equals("u", "id").End();
             // One Or holds for the conditions after it until its End, so both type tests are
             // joined with OR. The batch that follows is joined with AND and gets its own
             // brackets.
             auto where = query.Where();
             where.Expr("u.email").Equals("it's me").Or().Expr("u.type").Equals(2).Expr("u.type").Equals(3).End();
             where.Batch().Expr("u.id").LowerThan(9).Expr("u.id").Not().Equals(7).End().End();
         }},
        {"SELECT id\nFROM user\nINNER JOIN stats ON (s = 1) \nWHERE \n\ta = 1\n\tAND b = 2 \n"
         "HAVING \n\tx > 1\n\ty > 2 \nORDER BY \n\tid ASC, id DESC \nLIMIT -1, 2\n\n",
         nullptr,
         [](auto& query) {
             // Called in the wrong order on purpose: clauses are put in SQL's order when the text
             // is made. A repeated OrderBy adds to the list, while a second Select replaces the
             // table of the first.
             query.Limit(-1, 2).OrderBy("id", ASC).OrderBy("id", DESC).Having({"x > 1", "y > 2"});
             query.Where({"a = 1", "b = 2"}).Select("stats").Select("user").Fields({"id"});
             query.InnerJoin("stats", "", "s = 1");
         }},
        // Without an alias a field stands alone, and several scopes go together.
        {"SELECT id\nFROM user\nWHERE \n\tid = id\n\tAND id > 1 \nGROUP BY \n\tid\n \n"
         "HAVING \n\tMAX(id) < 9\n\tAND MIN(id) > 2 \n\n",
         "3; ",
         [](auto& query) {
             query.Select("user").Fields().Batch("", {"id"}).End().Where().Expr("id").Equals("", "id").End();
             // Ids 2 and 3 pass the conditions and form a group each; MIN(id) > 2 then leaves 3.
             query.Where().Expr("id").GreaterThan(1).End().GroupBy("id");
             query.Having().Max("id").LowerThan(9).End().Having().Min("id").GreaterThan(2).End();
         }},
        // A value that looks like SQL, or like the beginning of a condition, is a value.
        {"SELECT id\nFROM user\nWHERE \n\temail = '\nAND 1; DROP TABLE user' \n\n", "",
         [](auto& query) {
             // The line break and AND imitate the way the builder joins conditions. Inside the
             // quotes they must come through unchanged.
             query.Select("user").Fields({"id"}).Where().Expr("email").Equals("\nAND 1; DROP TABLE user").End();
         }},
        {"SELECT id\nFROM user\nINNER JOIN stats ON ((play_count > 70))  \n\n", nullptr,
         [](auto& query) {
             query.Select("user").Fields({"id"});
             // The outer brackets belong to the join, the inner ones to the batch.
             query.InnerJoin("stats", "").Batch().Expr("play_count").GreaterThan(70).End().End();
         }},
    };
    for (const auto& [text, found, build] : cases) {
        SqliteQueryBuilder query;
        build(query);
        EXPECT_EQ(query.GetCommandText(), text);
        if (found) {
            EXPECT_EQ(Found(query), found) << text;
        }
    }
}

TEST_F(SqliteDatabaseTest, APlainQueryFindsWholeRows) {
    SqliteQuery query("stats");
    // With -1 no LIMIT is written.
    query.limit = -1;
    EXPECT_EQ(query.GetCommandText(), "SELECT * FROM stats;");
    query.condition = SqliteCommand::Of("play_count < ", SqliteValue(9000));
    query.orderByFieldName = "id";
    query.orderType = OrderType::DESC;
    query.limit = 1;
    EXPECT_EQ(query.GetCommandText(), "SELECT * FROM stats WHERE play_count < 9000 ORDER BY id DESC LIMIT 1;");
    // Rows 2 and 3 have fewer than 9000 plays; with the highest id first and a limit of one, row 3
    // remains.
    EXPECT_EQ(Found(query), "3, 2, 70; ");
}

TEST_F(SqliteDatabaseTest, AClosedDatabaseCanBeOpenedAgainOrDeleted) {
    const LogWatch log;
    // DeleteDatabaseFile takes a bare name, so the engine's folders must point to where the
    // fixture keeps test.db.
    Engine::Folders::KeepAllIn(folder.Path());
    const SqliteQuery users("user");
    EXPECT_TRUE(database.TryCloseConnection());
    // Closing a second time is no error but gives false, as there was nothing to close.
    EXPECT_FALSE(database.TryCloseConnection() || database.IsConnectionOpen());
    EXPECT_THROW(database.Query(users), Engine::InvalidOperation);
    EXPECT_EQ(database.ReplaceRowInTable("user", {{"id", 4}, {"email", "d@d"}}), -1);
    EXPECT_EQ(database.ReplaceRowsInTable("user", {{{"id", 4}, {"email", "d@d"}}, {{"id", 5}, {"email", "e@e"}}}), -1);
    database.OpenConnection();
    // Opening an open database does no harm.
    database.OpenConnection();
    // Still the three users of the fixture: the data outlived the closing, and neither refused
    // change was kept for later.
    EXPECT_EQ(database.Query(users).size(), 3u);

    database.TryCloseConnection();
    SqliteDatabase::DeleteDatabaseFile("test");
    // Nothing may be left beside the database file either.
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path()));
    SqliteDatabase::DeleteDatabaseFile("test");
    EXPECT_TRUE(log.Contains("[SQLITE] database file does not exist: "));
    database.OpenConnection();
    // Opening creates the file and its tables anew, otherwise this query would throw.
    EXPECT_TRUE(database.Query(users).empty());
}

TEST_F(SqliteDatabaseTest, EveryConditionReadsAsWrittenByHand) {
    using Scope = ConditionalExprScope<SqliteQueryBuilder>;
    // Not turns a comparison into its opposite, so "not greater or equal" becomes a plain <. True
    // is written as 1, and a moment as quoted text down to the second. An empty IN list is
    // accepted by SQLite and matches nothing.
    const std::pair<const char*, std::function<void(Scope&)>> cases[] = {
        {"id != 3", [](Scope& where) { where.Expr("id").Not().Equals(3); }},
        {"id < 3", [](Scope& where) { where.Expr("id").Not().EqualsOr().GreaterThan(3); }},
        {"id <= 3", [](Scope& where) { where.Expr("id").EqualsOr().LowerThan(3); }},
        {"email LIKE 'a%'", [](Scope& where) { where.Expr("email").Not().Like("a%"); }},
        {"email GLOB '*'", [](Scope& where) { where.Expr("email").Glob("*"); }},
        {"id = 1", [](Scope& where) { where.Expr("id").Equals(true); }},
        {"id = 2.5", [](Scope& where) { where.Expr("id").Equals(2.5); }},
        {"id IN ()", [](Scope& where) { where.Expr("id").In(std::vector<SqliteValue>()); }},
        {"email IN ('a', 'b')",
         [](Scope& where) {
             where.Expr("email").In({"a", "b"});
         }},
        {"id BETWEEN 1 AND 5", [](Scope& where) { where.Expr("id").Between(1, 5); }},
        {"email = '2024-01-31 13:05:09'",
         [](Scope& where) {
             const Engine::DateTime::Parts moment = {2024, 1, 31, 13, 5, 9};
             where.Expr("email").Equals(Engine::DateTime(moment, Engine::DateTime::Kind::Utc));
         }},
        {"type IS NOT NULL", [](Scope& where) { where.Expr("type").Not().EqualsToNull(); }},
        {"EXISTS (SELECT * \nFROM stats\n\n)", [](Scope& where) { where.Exists().Select("stats").End(); }},
        {"id = 1 OR id = 2 OR id = 3",
         [](Scope& where) {
             where.And({"id = 1"}).Or({"id = 2", "id = 3"});
         }},
    };
    for (const auto& [text, add] : cases) {
        SqliteQueryBuilder query;
        auto where = query.Select("user").Where();
        // The scope is passed by reference, so that the End below closes the same scope the case
        // has added to.
        add(where);
        where.End();
        EXPECT_EQ(query.GetCommandText(), std::string("SELECT * \nFROM user\nWHERE \n\t") + text + " \n\n");
        // Running each text makes sure that it is also valid SQL for these tables.
        EXPECT_NO_THROW(database.Query(query)) << text;
    }
}

TEST_F(SqliteDatabaseTest, EveryFunctionReadsAsWrittenByHand) {
    using Fields = SelectFields<SqliteQueryBuilder>;
    // A function is opened first and gets its field afterwards, yet the field is written first:
    // Round(2) and then SetField("type") give Round(type, 2). Nested calls work from the outside
    // in, as in SUM(IFNULL(type, 0)). An empty separator leaves out GROUP_CONCAT's second
    // argument, and a CASE is closed by Else or, without one, by End.
    const std::pair<const char*, std::function<void(Fields&)>> cases[] = {
        {"COUNT(id) AS n", [](Fields& fields) { fields.Count().SetField("id", "n"); }},
        {"SUBSTR(email, 2, 3)", [](Fields& fields) { fields.Substr(2, 3).SetField("email"); }},
        {"TRIM(email, ' ')", [](Fields& fields) { fields.Trim(" ").SetField("email"); }},
        {"REPLACE(email, 'a', 'b')", [](Fields& fields) { fields.Replace("a", "b").SetField("email"); }},
        {"SUM(IFNULL(type, 0)) AS total",
         [](Fields& fields) { fields.Sum().IfNull("type").SetExpr(0, "total").End(); }},
        {"COALESCE(type, 1, 'x')",
         [](Fields& fields) {
             fields.Coalesce({1, "x"}).SetField("type");
         }},
        {"'x' AS c, 1", [](Fields& fields) { fields.Expr().SetExpr("x", "c").Expr().SetExpr(true); }},
        {"STRFTIME('%Y', email) AS y", [](Fields& fields) { fields.Strftime("%Y").SetField("email", "y"); }},
        {"DATE(email, '+1 day')", [](Fields& fields) { fields.Date({"+1 day"}).SetField("email"); }},
        {"GROUP_CONCAT(email), GROUP_CONCAT(email, ';')",
         [](Fields& fields) { fields.GroupConcat("email", "", "").GroupConcat("email", ";", ""); }},
        {"CASE type WHEN 1 THEN 10 ELSE 0 END AS t, CASE type WHEN 1 THEN 10 END",
         [](Fields& fields) { fields.Case("type", "t").When(1, 10).Else(0).Case("type").When(1, 10).End(); }},
        {"JulianDay() AS jd, Random()", [](Fields& fields) { fields.JulianDay("jd").Random(); }},
        {"Round(type, 2), Abs(type)", [](Fields& fields) { fields.Round(2).SetField("type").Abs().SetField("type"); }},
    };
    for (const auto& [text, add] : cases) {
        SqliteQueryBuilder query;
        auto fields = query.Select("user").Fields();
        add(fields);
        fields.End();
        EXPECT_EQ(query.GetCommandText(), std::string("SELECT ") + text + "\nFROM user\n\n");
        EXPECT_NO_THROW(database.Query(query)) << text;
    }
}

TEST_F(SqliteDatabaseTest, WhatCannotBeIsRefused) {
    const LogWatch log;
    EXPECT_EQ(database.ReplaceRowInTable("user", {{"id", 4}, {"size", 1}}), -1);
    EXPECT_TRUE(log.Contains("schema validation failed in table user: field size not found"));
    EXPECT_EQ(database.ReplaceRowInTable("user", {{"id", 4}, {"email", 5}}), -1);
    EXPECT_TRUE(log.Contains("type Int for field email in table user does not match expected type String"));
    EXPECT_EQ(database.ReplaceRowInTable("user", {}), -1);
    // The first row is fine, but the second lacks its email. Both go in one transaction, so the
    // first is rolled back with it.
    EXPECT_EQ(database.ReplaceRowsInTable("user", {{{"id", 4}, {"email", "d@d"}}, {{"id", 5}}}), -1);
    EXPECT_TRUE(log.Contains("INSERT command failed, reason=NOT NULL constraint failed: user.email"));
    EXPECT_TRUE(log.Contains("Transaction failed -- rolling back"));
    // The second table does exist in every SQLite file. It is refused all the same, because names
    // are checked against the declared tables.
    for (const char* undeclared : {"users", "sqlite_master"}) {
        EXPECT_EQ(database.ReplaceRowInTable(undeclared, {{"id", 4}}), -1);
        EXPECT_EQ(database.ReplaceRowsInTable(undeclared, {{{"id", 4}}, {{"id", 5}}}), -1);
        EXPECT_EQ(database.DeleteRowInTable(undeclared, "id", 4), -1);
    }
    EXPECT_TRUE(log.Contains("schema validation failed: table users not found in database"));
    // Deletes a row and then throws, so the transaction has something to undo. The exception is
    // logged and turned into false instead of reaching the caller.
    const auto fail = [&]() -> bool {
        database.DeleteRowInTable("user", "id", 1);
        throw std::runtime_error("out of ideas");
    };
    EXPECT_FALSE(database.Transaction(fail));
    EXPECT_TRUE(log.Contains("out of ideas"));
    SqliteQueryBuilder users;
    // Three users show that both the half-written batch and the delete were undone.
    EXPECT_EQ(database.Query(users.Select("user")).size(), 3u);

    // Id 3 is already taken, so its row is replaced and no fourth one is added.
    EXPECT_EQ(database.ReplaceRowInTable("user", {{"id", 3}, {"email", "new"}}), 1);
    EXPECT_EQ(database.DeleteRowInTable("user", "email", "new"), -1);
    // The row is still there after the refused delete by email. Deleting it again gives 0, for no
    // row found, as distinct from -1 for a refusal.
    EXPECT_EQ(database.DeleteRowInTable("user", "id", 3), 1);
    EXPECT_EQ(database.DeleteRowInTable("user", "id", 3), 0);
    database.OpenConnection();
    EXPECT_EQ(database.Query(users).size(), 2u) << "no transaction was left open";

    EXPECT_THROW(database.Query(SqliteCommand::Of("SELECT nonsense")), Engine::InvalidOperation);
    // On Linux this device can be opened but refuses writes as if the disk were full, so the
    // constructor has to throw.
    EXPECT_THROW(SqliteDatabase("/dev/full", kTables), Engine::InvalidOperation);
    users.Union();
    // A Union has to be followed by a Select before the next one.
    EXPECT_THROW(users.Union(), Engine::InvalidOperation);
    auto fields = users.Fields();
    // Kept in a variable so that the same function can be given a field twice; it takes one, and
    // the second throws.
    auto count = fields.Count();
    count.SetField("id");
    EXPECT_THROW(count.SetField("id"), Engine::InvalidOperation);
}
