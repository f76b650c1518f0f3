#pragma once

#include <string_view>

#include "Packages/Json/JsonWriter.h"

namespace Tarvo::Core::JsonUtil {

// Copies JSON that was written elsewhere into a writer, sign by sign, without its blanks, and checks it on the way.
class SplicedText {
  public:
    SplicedText(JsonWriter& writer, std::string_view text) : _writer(writer), _text(text) {}
    void Write();

    // Whether a value can end with this sign, so that only a comma or the end of a group may come.
    static bool ClosesValue(char sign);

  private:
    using GroupType = JsonWriter::GroupType;

    void InNumber(char sign);
    void InString(char sign);
    void Escaped(char sign);
    void Outside(char sign);
    void Word(std::string_view word);
    void Begin(GroupType group, char sign, const char* fault);
    void End(GroupType group, char sign, const char* fault);
    void EndNumber();

    void Put(char sign);
    // The message's last two values are the index and the whole text.
    [[noreturn]] void Fail(std::string_view message, size_t index) const;
    [[noreturn]] void Fail(std::string_view message, char sign, size_t index) const;

    JsonWriter& _writer;
    const std::string_view _text;
    size_t _index = 0;
    char _previous = ' ';  // the last sign written
    bool _inNumber = false, _hasDecimal = false, _hasExponent = false;
    bool _inString = false, _inEscape = false;
};

}  // namespace Tarvo::Core::JsonUtil
