/*
 * Appends JSON to a string and decides what may come next from the stack of open groups, the due
 * comma and the key that waits for its value. A plain value goes through BeforeValue, which checks
 * for the key and writes the due comma, then adds its text, then calls AfterValue, which makes the
 * next comma due. Begin takes the first half of that and End the second. WriteSerialized takes in
 * ready-made JSON, and when it validates, SplicedText works on the same stack.
 */
#include "Packages/Json/JsonWriter.h"

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Packages/Json/SplicedText.h"

namespace Tarvo::Core::JsonUtil {

constexpr std::string_view kBlanks = " \t\n\r";

void JsonWriter::BeforeValue() {
    if (!_groups.empty() && _groups.back() == GroupType::Object && !_objectKeyWritten) {
        throw Engine::InvalidOperation("Attempted to write a value when an object key was expected.");
    }
    if (!_comma) return;
    *_writer += ',';
    NewLine();
    _comma = false;
}

void JsonWriter::AfterValue() {
    _comma = true;
    _objectKeyWritten = false;
}

void JsonWriter::NewLine() {
    if (!PrettyPrint) return;
    *_writer += '\n';
    // One TabString for each open group, so callers push or pop the group before they call this.
    for (size_t i = 0; i < _groups.size(); ++i) *_writer += TabString;
}

void JsonWriter::WritePlain(std::string_view text) {
    BeforeValue();
    *_writer += text;
    AfterValue();
}

void JsonWriter::WriteNull() { WritePlain("null"); }
void JsonWriter::Write(float value) { WritePlain(Engine::Text::Of(value)); }
void JsonWriter::Write(double value) { WritePlain(Engine::Text::Of(value)); }

void JsonWriter::Write(std::string_view text) {
    BeforeValue();
    WriteStringEscaped(text);
    AfterValue();
}

void JsonWriter::WriteSerialized(std::string_view json, bool validate) {
    if (json.find_first_not_of(kBlanks) == json.npos) return;
    _objectKeyWritten = true;  // a key may be what comes
    BeforeValue();
    if (validate) SplicedText(*this, json).Write();
    else *_writer += json;
    AfterValue();
    // After `{` the next key needs no comma, after `"a":1` it does. Blanks are skipped because a
    // pretty line break may follow the bracket.
    _comma = SplicedText::ClosesValue(_writer->at(_writer->find_last_not_of(kBlanks)));  // not after an opening bracket
}

void JsonWriter::ObjectKey(std::string_view key) {
    // Set before the check, so that BeforeValue lets the key itself through, and left set for the
    // value after it. No comma comes between the two, as BeforeValue has just cleared it.
    _objectKeyWritten = true;
    BeforeValue();
    WriteStringEscaped(key);
    *_writer += ':';
}

void JsonWriter::Begin(GroupType group) {
    BeforeValue();
    *_writer += group == GroupType::Array ? '[' : '{';
    _groups.push_back(group);
    NewLine();
    _objectKeyWritten = false;
}

void JsonWriter::End(GroupType group) {
    const bool isArray = group == GroupType::Array;
    if (_groups.empty()) {
        throw Engine::InvalidOperation(isArray ? "Attempted to end an array while not in an array."
                                               : "Attempted to end an object while not in an object.");
    }
    const GroupType innermost = _groups.back();
    _groups.pop_back();
    if (innermost != group) {
        throw Engine::InvalidOperation(isArray ? "Attempted to end an array while inside an object."
                                               : "Attempted to end an object while inside an array.");
    }
    NewLine();
    *_writer += isArray ? ']' : '}';
    AfterValue();
}

void JsonWriter::WriteStringEscaped(std::string_view text) {
    const auto escape = [&](char32_t unit) {
        static constexpr char kDigits[] = "0123456789ABCDEF";
        (*_writer += "\\u00") += {kDigits[unit >> 4], kDigits[unit & 15]};
    };
    *_writer += '"';
    for (size_t i = 0; i < text.size(); ++i) {
        const auto unit = static_cast<unsigned char>(text[i]);
        switch (unit) {
            case '\b': *_writer += "\\b"; break;
            case '\t': *_writer += "\\t"; break;
            case '\n': *_writer += "\\n"; break;
            case '\f': *_writer += "\\f"; break;
            case '\r': *_writer += "\\r"; break;
            case '"': *_writer += "\\\""; break;
            case '\\': *_writer += "\\\\"; break;
            default:
                if (unit < 0x20 || unit == 0x7F) escape(unit);
                // The control signs from 0x80 to 0x9F take two bytes.
                else if (unit == 0xC2 && i + 1 < text.size() && static_cast<unsigned char>(text[i + 1]) < 0xA0) {
                    escape(static_cast<unsigned char>(text[++i]));
                } else *_writer += text[i];
        }
    }
    *_writer += '"';
}

}  // namespace Tarvo::Core::JsonUtil
