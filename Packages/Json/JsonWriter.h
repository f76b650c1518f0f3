#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

namespace Tarvo::Core::JsonUtil {

// Writes JSON piece by piece at the end of a text, and puts the commas. A value where a key is due, or an end of what
// is not open, throws an InvalidOperation.
class JsonWriter {
  public:
    explicit JsonWriter(std::string& writer, bool prettyPrint = false) : PrettyPrint(prettyPrint), _writer(&writer) {}

    bool PrettyPrint;
    std::string TabString = "\t";

    void WriteNull();
    void Write(std::same_as<bool> auto value) { WritePlain(value ? "true" : "false"); }
    template <std::integral T>
    requires(!std::same_as<T, bool>) void Write(T value) { WritePlain(std::to_string(value)); }
    void Write(float value);
    void Write(double value);
    void Write(std::string_view text);
    void Write(const char* text) { text ? Write(std::string_view(text)) : WriteNull(); }
    // A piece of JSON that was written elsewhere: a value, members for an open object, or only an opening bracket that
    // is closed later. A fault in it throws an InvalidArgument; what stood before the fault is written then.
    void WriteSerialized(std::string_view json, bool validate = true);

    void ObjectKey(std::string_view key);
    void PutNull(std::string_view key) { ObjectKey(key), WriteNull(); }
    void Put(std::string_view key, const auto& value) { ObjectKey(key), Write(value); }
    void PutSerialized(std::string_view key, std::string_view json) { ObjectKey(key), WriteSerialized(json); }

    void ArrayBegin() { Begin(GroupType::Array); }
    void ArrayEnd() { End(GroupType::Array); }
    void ObjectBegin() { Begin(GroupType::Object); }
    void ObjectEnd() { End(GroupType::Object); }

  protected:
    void WriteInto(std::string& writer) { _writer = &writer; }

  private:
    enum class GroupType { Array, Object };
    friend class SplicedText;

    void BeforeValue();
    void AfterValue();
    void WritePlain(std::string_view text);
    void WriteStringEscaped(std::string_view text);
    void NewLine();
    void Begin(GroupType group);
    void End(GroupType group);

    std::string* _writer;
    std::vector<GroupType> _groups;  // the open ones
    bool _comma = false;             // is due before the next value
    bool _objectKeyWritten = false;  // its value is due
};

// The text so far belongs to the fragment itself; other writers can take it in.
class JsonFragment : public JsonWriter {
  public:
    explicit JsonFragment(std::string_view json = {}, bool prettyPrint = false) : JsonWriter(_text, prettyPrint) {
        WriteSerialized(json);
    }
    JsonFragment(const JsonFragment& other) : JsonWriter(other), _text(other._text) { WriteInto(_text); }
    JsonFragment& operator=(const JsonFragment& other) {
        JsonWriter::operator=(other);
        _text = other._text;
        WriteInto(_text);
        return *this;
    }

    using JsonWriter::Write;
    void Write(const JsonFragment& json) { WriteSerialized(json._text, false); }
    void Put(std::string_view key, const auto& value) { ObjectKey(key), Write(value); }

    void WriteTo(std::string& text) const { text += _text; }
    const std::string& ToString() const { return _text; }
    size_t GetHashCode() const { return std::hash<std::string>()(_text); }
    bool operator==(const JsonFragment& other) const { return _text == other._text; }

  private:
    std::string _text;
};

}  // namespace Tarvo::Core::JsonUtil
