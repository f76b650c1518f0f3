#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Tarvo::Core::JsonUtil {

// The content of a JSON string, still escaped: a view into the text, which is decoded on demand. A bad escape throws an
// InvalidArgument then.
class JsonString {
  public:
    explicit JsonString(std::string_view baseString) : JsonString(baseString, 0, baseString.size()) {}
    JsonString(std::string_view baseString, size_t offset, size_t escapedLength)
        : BaseString(baseString), Offset(offset), EscapedLength(escapedLength) {}

    std::string_view BaseString;
    size_t Offset;
    size_t EscapedLength;

    bool IsEmpty() const { return EscapedLength == 0; }
    size_t Length() const { return ToString().size(); }
    std::string ToString() const;
    int32_t GetHashCode() const;

    // With a text by what is meant, with another of its kind by what is written: "a" and "\u0061" are two keys.
    bool operator==(std::string_view text) const;
    bool operator==(const JsonString& other) const { return Escaped() == other.Escaped(); }

    // The value of a hexadecimal digit, or -1.
    static int ParseHexDigit(char digit);

  private:
    std::string_view Escaped() const { return BaseString.substr(Offset, EscapedLength); }
    void ReadCharAt(size_t& position, std::string& decoded) const;
    uint32_t ReadHexAt(size_t& position) const;
};

}  // namespace Tarvo::Core::JsonUtil
