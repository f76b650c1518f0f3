#pragma once

#include <cstdint>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "Packages/Json/JsonString.h"

namespace Tarvo::Core::JsonUtil {

// What a sign begins. The values combine where a caller takes any of several.
enum class JsonToken : uint16_t {
    Undefined = 0,
    Whitespace = 1,
    Null = 2,
    True = 4,
    False = 8,
    String = 16,
    Number = 32,
    ObjectBegin = 64,
    ObjectEnd = 128,
    ArrayBegin = 256,
    ArrayEnd = 512,
    Colon = 1024,
    Comma = 2048
};
constexpr JsonToken operator|(JsonToken a, JsonToken b) {
    return static_cast<JsonToken>(static_cast<uint16_t>(a) | static_cast<uint16_t>(b));
}
constexpr bool operator&(JsonToken a, JsonToken b) { return static_cast<uint16_t>(a) & static_cast<uint16_t>(b); }
// "Null, ObjectBegin".
std::string ToString(JsonToken token);

// A place in a text, with what stands around it.
struct TextLocation {
    std::string String;
    int32_t Position = 0;
    int32_t Column = 0;  // both from 0
    int32_t Line = 0;
    std::string Context;  // "^" stands before the place

    static TextLocation Create(std::string_view text, size_t offset, size_t position, size_t contextSize);
    std::string ToString() const;
};

// The text does not hold what was asked for.
struct ParseException : std::runtime_error {
    ParseException(const std::string& message, TextLocation location, std::string lastToken)
        : std::runtime_error(message), Location(std::move(location)), LastToken(std::move(lastToken)) {}

    TextLocation Location;
    std::string LastToken;
};

// Walks through a JSON text piece by piece: the caller asks for what he expects next. The text has to outlive the
// reader and the strings that it gives. A text that ends too early throws std::out_of_range; after any error the reader
// is of no more use.
class JsonReader {
  public:
    explicit JsonReader(std::string_view jsonString, size_t offset = 0)
        : _string(jsonString), _position(offset), _tokenPosition(offset) {}

    // False for a null in place of the object or array.
    bool ReadObjectStart() { return ReadStart(JsonToken::ObjectBegin); }
    bool ReadArrayStart() { return ReadStart(JsonToken::ArrayBegin); }
    // The next member's name; nothing at the end of the object. A comma between members is optional.
    std::optional<JsonString> ReadKey();
    // Whether there is a first element, and whether there is another one.
    bool ReadArrayInitial();
    bool ReadArrayNext();

    void ReadNull();
    // A null gives no value. Numbers lose their fraction, and stay within the type.
    std::optional<int32_t> ReadInt();
    std::optional<int64_t> ReadLong();
    std::optional<float> ReadFloat();
    std::optional<double> ReadDouble();
    std::optional<bool> ReadBool();
    std::optional<JsonString> ReadString();
    // Any value; every number is a double. The first two give null for a null.
    nlohmann::ordered_json ReadDictionary();
    nlohmann::ordered_json ReadList();
    nlohmann::ordered_json ReadObject();
    void IgnoreObject();

    JsonToken Peek() const;
    JsonToken Next();
    void Expect(JsonToken actual, JsonToken expected);

  private:
    struct Deeper;

    [[noreturn]] void ThrowError(const std::string& message);
    char At(size_t position) const;
    bool ReadStart(JsonToken begin);
    bool StandsHere(std::string_view word);
    void ParseNull();
    bool ParseBool();
    JsonString ParseJsonString();
    double ParseNumber();

    std::string_view _string;
    size_t _position;
    size_t _tokenPosition;
    int _depth = 0;
};

// Objects and arrays whose values the caller reads with a function of its own. A null gives nothing.
struct JsonReaderUtils {
    template <class Parser, class T = std::invoke_result_t<Parser, JsonReader&>>
    static std::optional<std::map<std::string, T>> ParseDictionary(JsonReader& reader, const Parser& parser) {
        if (!reader.ReadObjectStart()) return std::nullopt;
        std::map<std::string, T> values;
        while (const auto key = reader.ReadKey()) values.insert_or_assign(key->ToString(), parser(reader));
        return values;
    }

    template <class Parser, class T = std::invoke_result_t<Parser, JsonReader&>>
    static std::optional<std::vector<T>> ParseList(JsonReader& reader, const Parser& parser) {
        if (!reader.ReadArrayStart()) return std::nullopt;
        std::vector<T> values;
        for (bool isMore = reader.ReadArrayInitial(); isMore; isMore = reader.ReadArrayNext()) {
            values.push_back(parser(reader));
        }
        return values;
    }
};

}  // namespace Tarvo::Core::JsonUtil
