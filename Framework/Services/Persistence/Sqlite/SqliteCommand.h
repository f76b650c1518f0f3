#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace Engine {
class DateTime;
}

namespace ZazaVediv::Framework::Sqlite {

// The value of a column; std::monostate is NULL. Booleans are stored as 1 and 0, times as text.
struct SqliteValue : std::variant<std::monostate, int64_t, double, std::string> {
    using variant::variant;
    SqliteValue(const Engine::DateTime& moment);

    bool IsNull() const { return index() == 0; }
};

// A piece of SQL. Its values stay apart from the text, where a ? marks the place of each, until a database binds them:
// nothing that a value holds is ever read as SQL.
class SqliteCommand {
  public:
    struct Parameter {
        size_t place;
        SqliteValue value;
    };

    // Texts and commands stand in it as they are, a SqliteValue as a parameter: Of("SELECT * FROM t WHERE id = ", id).
    template <class... Parts>
    static SqliteCommand Of(const Parts&... parts) {
        SqliteCommand command;
        (command.Add(parts), ...);
        return command;
    }
    static SqliteCommand Join(const std::vector<SqliteCommand>& parts, std::string_view separator);

    const std::string& Text() const { return _text; }
    const std::vector<Parameter>& Parameters() const { return _parameters; }
    // The whole command with its values written out, for people.
    std::string ToText() const;

    // Without white space around it and without an AND or OR at its beginning.
    SqliteCommand WithoutLeadingOperator() const;

  private:
    void Add(std::string_view text) { _text += text; }
    void Add(const SqliteCommand& part);
    void Add(const std::same_as<SqliteValue> auto& value) {
        _parameters.push_back({_text.size(), value});
        _text += '?';
    }

    std::string _text;
    std::vector<Parameter> _parameters;
};

// A field of the table with that alias: "u.id", or "id" without one.
inline std::string FieldOf(const std::string& alias, const std::string& field) {
    return alias.empty() ? field : alias + "." + field;
}

// Whatever puts a command together.
class ISqliteCommandBuilder {
  public:
    virtual ~ISqliteCommandBuilder() = default;
    virtual SqliteCommand GetCommand() const = 0;
    std::string GetCommandText() const { return GetCommand().ToText(); }
};

}  // namespace ZazaVediv::Framework::Sqlite
