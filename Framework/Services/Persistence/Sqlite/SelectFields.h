/*
 * Builds the column list of a SELECT and the lists it groups or orders by, through chained calls
 * that return the scope to go on with. A function or CASE scope makes one piece of SQL and hands
 * it to its parent's Apply, which wraps it once more in a nested function and adds the alias in
 * SelectFields. Pieces gather in the list scope and reach the SELECT's own vector only at End.
 * Scopes hold references to their parents, so a parent must outlive the scopes opened from it.
 * Field names and aliases become SQL text, values become parameters.
 */
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Error.h"
#include "Framework/Services/Persistence/Sqlite/SqliteCommand.h"

// The list after SELECT, and those after GROUP BY and ORDER BY:
//
//     .Fields().Count("id", "users").Substr(2, 3).SetField("name").Case("type", "t").When(1, 10).Else(0).End()

namespace ZazaVediv::Framework::Sqlite {

// A function whose value follows: SetField or SetExpr gives it, once.
template <class Parent>
class SqliteFunctionParams {
  public:
    // Without a name the value stands alone. "Before" goes before the value, the other arguments after it.
    SqliteFunctionParams(Parent& parent, std::string name, const std::vector<SqliteValue>& arguments = {},
                         std::vector<SqliteCommand> before = {})
        : _parent(parent), _name(std::move(name)), _before(std::move(before)) {
        // Substr(2, 3).SetField("name") gives SUBSTR(name, ?, ?) with 2 and 3 bound.
        for (const SqliteValue& argument : arguments) _after.push_back(SqliteCommand::Of(argument));
    }

    Parent& SetField(const std::string& fieldName, const std::string& asAlias = {}) {
        return Apply(SqliteCommand::Of(fieldName), asAlias);
    }
    // The value is bound and not written into the text, so a string here is a piece of text and
    // never the name of a field.
    Parent& SetExpr(const SqliteValue& value, const std::string& asAlias = {}) {
        return Apply(SqliteCommand::Of(value), asAlias);
    }

    // The value is that field, or what follows when the field is NULL; or NULL when the field equals it.
    SqliteFunctionParams<SqliteFunctionParams> IfNull(const std::string& leftValueFieldName) {
        // This function becomes the parent of the new one, so the result lands inside it:
        // Upper().IfNull("nick").SetField("name", "shown") gives UPPER(IFNULL(nick, name)) AS
        // shown. The chain then stands at the outer function, whose End leads back to the field
        // list.
        return {*this, "IFNULL", {}, {SqliteCommand::Of(leftValueFieldName)}};
    }
    SqliteFunctionParams<SqliteFunctionParams> NullIf(const std::string& leftValueFieldName) {
        return {*this, "NULLIF", {}, {SqliteCommand::Of(leftValueFieldName)}};
    }
    // Adds nothing by itself: it only leads back from a function whose value a nested one has
    // given.
    Parent& End() { return _parent; }

    Parent& Apply(const SqliteCommand& value, const std::string& asAlias) {
        // The first value sets the flag, also when a nested function delivers it. A second one
        // throws, as it would put the function into the list twice.
        if (std::exchange(_isUsed, true)) throw Engine::InvalidOperation("This method is already used.");
        std::vector<SqliteCommand> all = _before;
        all.push_back(value);
        all.insert(all.end(), _after.begin(), _after.end());
        _parent.Apply(_name.empty() ? value : SqliteCommand::Of(_name, "(", SqliteCommand::Join(all, ", "), ")"),
                      asAlias);
        return _parent;
    }

  private:
    Parent& _parent;
    std::string _name;
    std::vector<SqliteCommand> _before, _after;
    bool _isUsed = false;
};

// A CASE over a field. Else or End finishes it.
template <class Parent>
class SelectCaseWhenThen {
  public:
    SelectCaseWhenThen(Parent& parent, const std::string& fieldName, std::string asAlias)
        : _parent(parent), _text(SqliteCommand::Of("CASE ", fieldName)), _asAlias(std::move(asAlias)) {}

    SelectCaseWhenThen& When(const SqliteValue& value, const SqliteValue& thenValue) {
        // Case("type", "t").When(1, 10).Else(0) gives CASE type WHEN ? THEN ? ELSE ? END AS t,
        // with 1, 10 and 0 bound in that order. A NULL value matches no row, because CASE compares
        // as = does.
        _text = SqliteCommand::Of(_text, " WHEN ", value, " THEN ", thenValue);
        return *this;
    }
    Parent& Else(const SqliteValue& value) {
        _text = SqliteCommand::Of(_text, " ELSE ", value);
        // Else closes the CASE itself, so an End called after it belongs to the parent scope.
        return End();
    }
    Parent& End() { return _parent.Apply(SqliteCommand::Of(_text, " END"), _asAlias); }

  private:
    Parent& _parent;
    SqliteCommand _text;
    std::string _asAlias;
};

template <class Parent>
class SelectFields {
  public:
    using Text = const std::string&;
    using Values = const std::vector<SqliteValue>&;
    using Function = SqliteFunctionParams<SelectFields>;

    SelectFields(Parent& parent, std::vector<SqliteCommand>& fields) : _parent(parent), _fields(fields) {}

    SelectFields& Field(Text fieldName, Text asAlias = {}) { return Apply(SqliteCommand::Of(fieldName), asAlias); }
    // Several fields of one table.
    SelectFields& Batch(Text fieldAlias, const std::vector<std::string>& fieldNames) {
        for (Text fieldName : fieldNames) Field(FieldOf(fieldAlias, fieldName));
        return *this;
    }
    Function Expr() { return {*this, ""}; }
    SelectCaseWhenThen<SelectFields> Case(Text fieldName, Text asAlias = {}) { return {*this, fieldName, asAlias}; }

    // These shorthands take a plain field and return the list. The overloads without a field
    // return the function, so that its value may also be an expression or a nested function.
    SelectFields& Count(Text fieldName, Text asAlias = {}) { return Count().SetField(fieldName, asAlias); }
    SelectFields& Sum(Text fieldName, Text asAlias = {}) { return Sum().SetField(fieldName, asAlias); }
    // SQL reads DISTINCT as a word of the whole SELECT and not as a function. The field therefore
    // has to come first in the list, and duplicates are judged by entire rows.
    SelectFields& Distinct(Text fieldName, Text asAlias = {}) { return Distinct().SetField(fieldName, asAlias); }
    SelectFields& Avg(Text fieldName, Text asAlias = {}) { return Avg().SetField(fieldName, asAlias); }
    SelectFields& Max(Text fieldName, Text asAlias = {}) { return Max().SetField(fieldName, asAlias); }
    SelectFields& Min(Text fieldName, Text asAlias = {}) { return Min().SetField(fieldName, asAlias); }
    SelectFields& GroupConcat(Text fieldName, Text separator, Text asAlias) {
        // With an empty separator the argument is left out and SQLite joins with a comma; passed
        // on, it would join with nothing between.
        return (separator.empty() ? Function(*this, "GROUP_CONCAT") : GroupConcat(separator))
            .SetField(fieldName, asAlias);
    }
    Function Count() { return {*this, "COUNT"}; }
    Function Sum() { return {*this, "SUM"}; }
    Function Distinct() { return {*this, "DISTINCT"}; }
    Function Avg() { return {*this, "AVG"}; }
    Function Max() { return {*this, "MAX"}; }
    Function Min() { return {*this, "MIN"}; }
    Function GroupConcat(Text separator) { return {*this, "GROUP_CONCAT", {separator}}; }

    Function Substr(int start, int length) { return {*this, "SUBSTR", {start, length}}; }
    Function Trim(Text chars) { return {*this, "TRIM", {chars}}; }
    Function Ltrim(Text chars) { return {*this, "LTRIM", {chars}}; }
    Function Rtrim(Text chars) { return {*this, "RTRIM", {chars}}; }
    Function Length() { return {*this, "LENGTH"}; }
    Function Replace(Text pattern, Text replacement) { return {*this, "REPLACE", {pattern, replacement}}; }
    Function Upper() { return {*this, "UPPER"}; }
    Function Lower() { return {*this, "LOWER"}; }
    Function Instr(Text substr) { return {*this, "INSTR", {substr}}; }

    Function Coalesce(Values expressions) { return {*this, "COALESCE", expressions}; }
    // The argument is the fallback and the field comes later: IfNull(0).SetField("score") gives
    // IFNULL(score, ?). Within a function scope, IfNull names the first operand instead.
    Function IfNull(const SqliteValue& rightExpression) { return {*this, "IFNULL", {rightExpression}}; }
    Function NullIf(const SqliteValue& rightExpression) { return {*this, "NULLIF", {rightExpression}}; }

    Function Date(Values modifiers = {}) { return {*this, "DATE", modifiers}; }
    Function Time(Values modifiers = {}) { return {*this, "TIME", modifiers}; }
    Function DateTime(Values modifiers = {}) { return {*this, "DATETIME", modifiers}; }
    Function Strftime(Text format, Values modifiers = {}) {
        // STRFTIME wants its format first, so that goes before the value and the modifiers go
        // after it: STRFTIME(?, created, ?) for one modifier.
        return {*this, "STRFTIME", modifiers, {SqliteCommand::Of(SqliteValue(format))}};
    }
    SelectFields& JulianDay(Text asAlias = {}) { return Field("JulianDay()", asAlias); }

    Function Abs() { return {*this, "Abs"}; }
    Function Round(int precision) { return {*this, "Round", {precision}}; }
    SelectFields& Random(Text asAlias = {}) { return Field("Random()", asAlias); }

    Parent& End() {
        // Copies the pieces behind those already there, so several field scopes of one SELECT add
        // up in the order of their End calls.
        _fields.insert(_fields.end(), _tokens.begin(), _tokens.end());
        return _parent;
    }

    SelectFields& Apply(const SqliteCommand& value, Text asAlias) {
        _tokens.push_back(asAlias.empty() ? value : SqliteCommand::Of(value, " AS ", asAlias));
        return *this;
    }

  private:
    Parent& _parent;
    std::vector<SqliteCommand>& _fields;  // of the whole SELECT, to which the scope adds its own at its end
    std::vector<SqliteCommand> _tokens;
};

// The fields by which a SELECT groups or orders.
template <class Parent>
class SelectOrder {
  public:
    SelectOrder(Parent& parent, std::vector<SqliteCommand>& fields) : _parent(parent), _fields(fields) {}

    SelectOrder& SetField(const std::string& fieldName) { return Add(fieldName); }
    SelectOrder& Asc(const std::string& fieldName) { return Add(fieldName + " ASC"); }
    SelectOrder& Desc(const std::string& fieldName) { return Add(fieldName + " DESC"); }
    SelectOrder& Random() { return Add("RANDOM()"); }
    Parent& End() {
        // The whole list becomes one entry, such as "level DESC, name ASC", where SelectFields
        // adds an entry for each field.
        _fields.push_back(SqliteCommand::Join(_tokens, ", "));
        return _parent;
    }

  private:
    SelectOrder& Add(const std::string& text) { return _tokens.push_back(SqliteCommand::Of(text)), *this; }

    Parent& _parent;
    std::vector<SqliteCommand>& _fields;
    std::vector<SqliteCommand> _tokens;
};

}  // namespace ZazaVediv::Framework::Sqlite
