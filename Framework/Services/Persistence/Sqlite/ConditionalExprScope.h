#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"

// Conditions of a WHERE, HAVING or ON, joined by AND:
//
//     .Where().Expr("level").Not().Equals(3).Or().Expr("name").Like("a%").End().End()
//
// A field is named as SQL names it: "id" or "u.id". Names are the caller's own words and go in unchanged; values are
// parameters.

namespace ZazaVediv::Framework::Sqlite {

template <class Parent>
class SqliteSubQueryBuilder;

// A condition on one field. It ends with its comparison, which gives the scope back.
template <class Scope>
class ConditionalExpr {
  public:
    ConditionalExpr(Scope& parent, std::string fieldName, const std::string& function = {})
        : _parent(parent),
          _fieldName(std::move(fieldName)),
          _value(function.empty() ? _fieldName : function + "(" + _fieldName + ")") {}

    // For the comparison that follows. Neither changes Like, Glob, In and Between.
    ConditionalExpr& Not() { return _isNot = true, *this; }
    ConditionalExpr& EqualsOr() { return _isEqualsOr = true, *this; }

    Scope& Equals(const SqliteValue& value) { return Apply(EqualsOperator(), value); }
    Scope& GreaterThan(const SqliteValue& value) { return Apply(GreaterOperator(), value); }
    Scope& LowerThan(const SqliteValue& value) { return Apply(LowerOperator(), value); }
    // Compares with another field.
    Scope& Equals(const std::string& alias, const std::string& field) {
        return Apply(EqualsOperator(), FieldOf(alias, field));
    }
    Scope& GreaterThan(const std::string& alias, const std::string& field) {
        return Apply(GreaterOperator(), FieldOf(alias, field));
    }
    Scope& LowerThan(const std::string& alias, const std::string& field) {
        return Apply(LowerOperator(), FieldOf(alias, field));
    }

    Scope& EqualsToNull() {
        _parent.ApplyExpr(SqliteCommand::Of(_fieldName, _isNot ? " IS NOT NULL" : " IS NULL"));
        return _parent;
    }
    Scope& Like(const std::string& wildcard) { return Apply("LIKE", SqliteValue(wildcard)); }
    Scope& Glob(const std::string& unixWildcard) { return Apply("GLOB", SqliteValue(unixWildcard)); }
    Scope& Between(const SqliteValue& from, const SqliteValue& to) {
        return Apply("BETWEEN", SqliteCommand::Of(from, " AND ", to));
    }
    Scope& In(const std::vector<SqliteValue>& values) {
        std::vector<SqliteCommand> list;
        for (const SqliteValue& value : values) list.push_back(SqliteCommand::Of(value));
        return Apply("IN", SqliteCommand::Of("(", SqliteCommand::Join(list, ", "), ")"));
    }
    // True for values that another SELECT finds.
    SqliteSubQueryBuilder<Scope> In() { return {_parent, _fieldName + " IN"}; }

  private:
    const char* EqualsOperator() const { return _isNot ? "!=" : "="; }
    const char* GreaterOperator() const { return _isNot ? (_isEqualsOr ? "<" : "<=") : _isEqualsOr ? ">=" : ">"; }
    const char* LowerOperator() const { return _isNot ? (_isEqualsOr ? ">" : ">=") : _isEqualsOr ? "<=" : "<"; }

    template <class Operand>
    Scope& Apply(const char* operation, const Operand& operand) {
        _parent.ApplyExpr(SqliteCommand::Of(_value, " ", operation, " ", operand));
        return _parent;
    }

    Scope& _parent;
    std::string _fieldName;
    std::string _value;  // the field, or a function of it
    bool _isNot = false;
    bool _isEqualsOr = false;
};

// Conditions that share one operator. It also stands before the first, so the group goes on with what its scope holds.
template <class Parent>
class ConditionalExprInnerScope {
  public:
    ConditionalExprInnerScope(Parent& parent, std::string groupOpr) : _parent(parent), _groupOpr(std::move(groupOpr)) {}

    ConditionalExpr<ConditionalExprInnerScope> Expr(std::string fieldName) { return {*this, std::move(fieldName)}; }
    Parent& End() {
        _parent.ApplyGroup(SqliteCommand::Of(_groupOpr, " ", SqliteCommand::Join(_tokens, " " + _groupOpr + " ")));
        return _parent;
    }

    void ApplyExpr(SqliteCommand token) { _tokens.push_back(std::move(token)); }
    void ApplySubSelect(SqliteCommand query) { _tokens.push_back(std::move(query)); }

  private:
    Parent& _parent;
    std::string _groupOpr;
    std::vector<SqliteCommand> _tokens;
};

template <class Parent>
class ConditionalExprScope {
  public:
    using Expression = ConditionalExpr<ConditionalExprScope>;
    using Group = ConditionalExprInnerScope<ConditionalExprScope>;

    // Apply takes the finished conditions.
    ConditionalExprScope(Parent& parent, std::function<void(const SqliteCommand&)> apply)
        : _parent(parent), _apply(std::move(apply)) {}

    Expression Expr(std::string fieldName) { return {*this, std::move(fieldName)}; }
    // Conditions on the groups of a HAVING.
    Expression Count(std::string fieldName) { return {*this, std::move(fieldName), "COUNT"}; }
    Expression Sum(std::string fieldName) { return {*this, std::move(fieldName), "SUM"}; }
    Expression Avg(std::string fieldName) { return {*this, std::move(fieldName), "AVG"}; }
    Expression Max(std::string fieldName) { return {*this, std::move(fieldName), "MAX"}; }
    Expression Min(std::string fieldName) { return {*this, std::move(fieldName), "MIN"}; }

    // Conditions written by the caller.
    ConditionalExprScope& And(const std::vector<std::string>& expressions) { return Add("AND", expressions); }
    ConditionalExprScope& Or(const std::vector<std::string>& expressions) { return Add("OR", expressions); }
    Group And() { return {*this, "AND"}; }
    Group Or() { return {*this, "OR"}; }
    // Conditions in parentheses.
    ConditionalExprScope<ConditionalExprScope> Batch() {
        return {*this, [this](const SqliteCommand& conditions) {
                    _tokens.push_back(SqliteCommand::Of("AND (", conditions.WithoutLeadingOperator(), ")"));
                }};
    }
    // Whether another SELECT finds anything.
    SqliteSubQueryBuilder<ConditionalExprScope> Exists() { return {*this, "EXISTS"}; }

    Parent& End() {
        _apply(SqliteCommand::Join(_tokens, " "));
        return _parent;
    }

    // Whoever takes the conditions removes the operator before the first.
    void ApplyExpr(const SqliteCommand& token) { _tokens.push_back(SqliteCommand::Of("AND ", token)); }
    void ApplyGroup(SqliteCommand group) { _tokens.push_back(std::move(group)); }
    void ApplySubSelect(const SqliteCommand& query) { _tokens.push_back(SqliteCommand::Of("AND ", query)); }

  private:
    ConditionalExprScope& Add(const std::string& operation, const std::vector<std::string>& expressions) {
        std::vector<SqliteCommand> list;
        for (const std::string& expression : expressions) list.push_back(SqliteCommand::Of(expression));
        _tokens.push_back(SqliteCommand::Of(operation, " ", SqliteCommand::Join(list, " " + operation + " ")));
        return *this;
    }

    Parent& _parent;
    std::function<void(const SqliteCommand&)> _apply;
    std::vector<SqliteCommand> _tokens;
};

}  // namespace ZazaVediv::Framework::Sqlite
