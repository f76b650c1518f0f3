#include "Packages/Json/JsonString.h"

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Core::JsonUtil {

using Engine::Text::Format;

std::string JsonString::ToString() const {
    const std::string_view escaped = Escaped();
    if (escaped.find('\\') == escaped.npos) return std::string(escaped);
    std::string decoded;
    decoded.reserve(escaped.size());
    for (size_t position = Offset; position < Offset + EscapedLength;) ReadCharAt(position, decoded);
    return decoded;
}

int32_t JsonString::GetHashCode() const {
    uint32_t hash = 1;
    for (const char unit : ToString()) hash = hash * 33 + static_cast<unsigned char>(unit);
    return hash == 0 ? 1 : static_cast<int32_t>(hash);
}

bool JsonString::operator==(std::string_view text) const {
    const std::string_view escaped = Escaped();
    return escaped.find('\\') == escaped.npos ? escaped == text : ToString() == text;
}

int JsonString::ParseHexDigit(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
    if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
    return -1;
}

void JsonString::ReadCharAt(size_t& position, std::string& decoded) const {
    const char unit = BaseString[position++];
    if (unit != '\\') {
        decoded += unit;
        return;
    }
    const size_t place = position;
    // The limit is the end of this string, as BaseString may go on behind it. A backslash at the
    // very end gives '\0', which throws below.
    const char escaped = position < Offset + EscapedLength ? BaseString[position++] : '\0';
    switch (escaped) {
        case '"':
        case '/':
        case '\\': decoded += escaped; return;
        case 'b': decoded += '\b'; return;
        case 'f': decoded += '\f'; return;
        case 'n': decoded += '\n'; return;
        case 'r': decoded += '\r'; return;
        case 't': decoded += '\t'; return;
        case 'u': break;
        default:
            throw Engine::InvalidArgument(Format("Invalid escape sequence '{0}' at pos {1}.  String: {2}",
                                                 std::string_view(&escaped, 1), place, BaseString));
    }
    char32_t character = ReadHexAt(position);
    // Characters beyond the first 65536 come as two halves.
    if (character >= 0xD800 && character < 0xDC00 && BaseString.substr(position, 2) == "\\u") {
        size_t next = position + 2;
        const char32_t second = ReadHexAt(next);
        if (second >= 0xDC00 && second < 0xE000) {
            character = 0x10000 + ((character - 0xD800) << 10) + (second - 0xDC00);
            position = next;
        }
    }
    constexpr char32_t kUnknown = 0xFFFD;
    // A half without its partner is no character and has no valid UTF-8 form.
    const bool isHalf = character >= 0xD800 && character < 0xE000;
    Engine::Text::AppendCharacter(decoded, isHalf ? kUnknown : character);
}

uint32_t JsonString::ReadHexAt(size_t& position) const {
    uint32_t value = 0;
    for (int i = 0; i < 4; ++i, ++position) {
        const int digit = position < Offset + EscapedLength ? ParseHexDigit(BaseString[position]) : -1;
        if (digit < 0) {
            throw Engine::InvalidArgument(
                Format("Invalid hex character at position {0}.  String: {1}", position, BaseString));
        }
        value = value * 16 + digit;
    }
    return value;
}

}  // namespace Tarvo::Core::JsonUtil
