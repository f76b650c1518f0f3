/*
 * Builds SELECT commands by chained calls that only collect pieces; the text arises in GetCommand,
 * so clauses may come in any order. Selecting holds the operations and reaches through Self the
 * SelectClauses that the builder provides, so that one set serves outer, combined and nested
 * queries. The outer builder owns its clauses, a combined one writes straight into clauses that
 * its parent owns, and a nested one hands its parent a finished command at End. Scopes and inner
 * builders refer to their parent, which must therefore outlive them and stay where it is.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Framework/Services/Persistence/Sqlite/ConditionalExprScope.h"
#include "Framework/Services/Persistence/Sqlite/SelectFields.h"
#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"

namespace ZazaVediv::Framework::Sqlite {

enum class OrderType { ASC, DESC };

// The pieces of a SELECT, each in the order in which they came.
struct SelectClauses {
    std::string table;
    // Without fields the SELECT takes "*"; the other lists leave out their clause when empty.
    std::vector<SqliteCommand> fields, joins, conditions, groupBy, having, orderBy;
    // Set by Limit alone, so that Limit(0) still writes "LIMIT 0", which returns no rows.
    std::optional<int> limitFirst;
    int limitSkip = 0;
    std::string combineKeyword;
    std::unique_ptr<SelectClauses> combined;  // the SELECT that the keyword joins to this one

    SqliteCommand GetCommand() const;
};

// Declared ahead because the operations below return it, while it derives from Selecting itself.
template <class Parent>
class SqliteCombineQueryBuilder;

// The operations that build a SELECT, in any order. Those without arguments open a scope, whose End leads back here.
template <class Self>
class Selecting {
  public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;

    // A second call replaces the table, whereas fields, joins and conditions pile up.
    Self& Select(Text tableName, Text asAlias = {}) {
        Clauses().table = asAlias.empty() ? tableName : tableName + " " + asAlias;
        return Me();
    }
    Self& Fields(Texts fields) { return Add(Clauses().fields, "", fields); }
    SelectFields<Self> Fields() { return {Me(), Clauses().fields}; }

    Self& LeftJoin(Text tableName, Text asAlias, Text on) { return Join("LEFT JOIN", tableName, asAlias, on); }
    Self& RightJoin(Text tableName, Text asAlias, Text on) { return Join("RIGHT JOIN", tableName, asAlias, on); }
    Self& InnerJoin(Text tableName, Text asAlias, Text on) { return Join("INNER JOIN", tableName, asAlias, on); }
    Self& CrossJoin(Text tableName, Text asAlias, Text on) { return Join("CROSS JOIN", tableName, asAlias, on); }
    Self& FullOuterJoin(Text tableName, Text asAlias, Text on) {
        return Join("FULL OUTER JOIN", tableName, asAlias, on);
    }
    ConditionalExprScope<Self> LeftJoin(Text tableName, Text asAlias) { return Join("LEFT JOIN", tableName, asAlias); }
    ConditionalExprScope<Self> RightJoin(Text tableName, Text asAlias) {
        return Join("RIGHT JOIN", tableName, asAlias);
    }
    ConditionalExprScope<Self> InnerJoin(Text tableName, Text asAlias) {
        return Join("INNER JOIN", tableName, asAlias);
    }
    ConditionalExprScope<Self> CrossJoin(Text tableName, Text asAlias) {
        return Join("CROSS JOIN", tableName, asAlias);
    }
    ConditionalExprScope<Self> FullOuterJoin(Text tableName, Text asAlias) {
        return Join("FULL OUTER JOIN", tableName, asAlias);
    }

    // Each expression gets its "AND ", as the writer strips the first one. Further calls of Where
    // thus narrow the same clause.
    Self& Where(Texts expressions) { return Add(Clauses().conditions, "AND ", expressions); }
    ConditionalExprScope<Self> Where() { return Conditions(Clauses().conditions); }

    Self& GroupBy(Text fieldName) { return Add(Clauses().groupBy, "", {fieldName}); }
    SelectOrder<Self> GroupBy() { return {Me(), Clauses().groupBy}; }

    // The caller's expressions bring their own AND or OR, after the first.
    Self& Having(Texts expressions) { return Add(Clauses().having, "", expressions); }
    ConditionalExprScope<Self> Having() { return Conditions(Clauses().having); }

    // The field name goes in as the prefix and the direction as the expression: "level" and DESC
    // give "level DESC".
    Self& OrderBy(Text fieldName, OrderType orderType) {
        return Add(Clauses().orderBy, fieldName, {orderType == OrderType::ASC ? " ASC" : " DESC"});
    }
    SelectOrder<Self> OrderBy() { return {Me(), Clauses().orderBy}; }

    // The numbers after LIMIT, in this order. With two of them SQLite skips `first` rows and returns at most `skip`.
    Self& Limit(int first, int skip = 0) {
        Clauses().limitFirst = first;
        Clauses().limitSkip = skip;
        return Me();
    }

    // A second SELECT, whose End leads back here. A third one is joined to the second.
    SqliteCombineQueryBuilder<Self> Union() { return Combine("UNION"); }
    SqliteCombineQueryBuilder<Self> UnionAll() { return Combine("UNION ALL"); }
    SqliteCombineQueryBuilder<Self> Except() { return Combine("EXCEPT"); }
    SqliteCombineQueryBuilder<Self> Intercept() { return Combine("INTERSECT"); }

  private:
    // Valid only while Self is the class that derives from Selecting<Self>.
    Self& Me() { return static_cast<Self&>(*this); }
    // Each builder must declare a public Clauses of its own, which hides this one. Without it the
    // call would find this method again and never end.
    SelectClauses& Clauses() { return Me().Clauses(); }

    Self& Add(std::vector<SqliteCommand>& clause, Text before, Texts expressions) {
        for (Text expression : expressions) clause.push_back(SqliteCommand::Of(before, expression));
        return Me();
    }
    // The scope's finished conditions enter the list through a reference to it, so the list must
    // still be in place when the scope hands them over.
    ConditionalExprScope<Self> Conditions(std::vector<SqliteCommand>& clause) {
        return {Me(), [&clause](const SqliteCommand& conditions) { clause.push_back(conditions); }};
    }
    static std::string JoinStart(Text keyword, Text tableName, Text asAlias) {
        return keyword + " " + tableName + (asAlias.empty() ? "" : " ") + asAlias + " ON (";
    }
    // JoinStart leaves a bracket open, which is closed here: LEFT JOIN with table "b", no alias
    // and "a.id = b.id" gives "LEFT JOIN b ON (a.id = b.id)".
    Self& Join(Text keyword, Text tableName, Text asAlias, Text on) {
        return Add(Clauses().joins, JoinStart(keyword, tableName, asAlias), {on + ")"});
    }
    ConditionalExprScope<Self> Join(Text keyword, Text tableName, Text asAlias) {
        // The start is kept by value, since the parameters may be gone when the scope hands over
        // its conditions; the list is kept by reference.
        return {Me(), [&joins = Clauses().joins,
                       start = JoinStart(keyword, tableName, asAlias)](const SqliteCommand& conditions) {
                    joins.push_back(SqliteCommand::Of(start, conditions.WithoutLeadingOperator(), ") "));
                }};
    }
    // One SELECT can be joined to each builder. The pointer gives its clauses a fixed address, to
    // which the returned builder refers.
    SqliteCombineQueryBuilder<Self> Combine(const char* keyword) {
        if (Clauses().combined) throw Engine::InvalidOperation("Cannot use combined Query second time.");
        Clauses().combineKeyword = keyword;
        Clauses().combined = std::make_unique<SelectClauses>();
        return {Me(), *Clauses().combined};
    }
};

// Puts a SELECT together:
//
//     SqliteQueryBuilder query;
//     query.Select("stats").Fields({"id"}).Where().Expr("user_id").Equals(user).End().Limit(5);
//     database.Query(query);
class SqliteQueryBuilder : public Selecting<SqliteQueryBuilder>, public ISqliteCommandBuilder {
  public:
    SqliteCommand GetCommand() const override { return _clauses.GetCommand(); }
    SelectClauses& Clauses() { return _clauses; }

  private:
    SelectClauses _clauses;
};

// The SELECT after a UNION or its like.
template <class Parent>
class SqliteCombineQueryBuilder : public Selecting<SqliteCombineQueryBuilder<Parent>> {
  public:
    // What is called here lands in the parent's command at once, so End only leads back and has
    // nothing to hand over.
    SqliteCombineQueryBuilder(Parent& parent, SelectClauses& clauses) : _parent(parent), _clauses(clauses) {}
    SelectClauses& Clauses() { return _clauses; }
    Parent& End() { return _parent; }

  private:
    Parent& _parent;
    SelectClauses& _clauses;
};

// A SELECT inside a condition.
template <class Parent>
class SqliteSubQueryBuilder : public Selecting<SqliteSubQueryBuilder<Parent>> {
  public:
    // The test is what stands before it: "id IN" or "EXISTS".
    SqliteSubQueryBuilder(Parent& parent, std::string test) : _parent(parent), _test(std::move(test)) {}
    SelectClauses& Clauses() { return _clauses; }
    // Only here does the parent receive the SELECT: with the test "id IN" it gets "id IN (SELECT
    // ...) ". Without End the condition is lost, and a second End would apply it again.
    Parent& End() {
        _parent.ApplySubSelect(SqliteCommand::Of(_test, " (", _clauses.GetCommand(), ") "));
        return _parent;
    }

  private:
    Parent& _parent;
    std::string _test;
    SelectClauses _clauses;
};

}  // namespace ZazaVediv::Framework::Sqlite
