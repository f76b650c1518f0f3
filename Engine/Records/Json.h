#pragma once

#include <concepts>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Decimal.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"

// Records to JSON text and back, by their field lists.
//
// Writing: compact, members in declared order, read-only values last, null as null unless the field is left out then,
// enumerations as numbers, floats as the shortest text that reads back equal, bad UTF-8 replaced.
// Reading, in place: names exactly, then without regard to case; absent members keep their value, unknown ones are
// skipped; numbers and numeric texts convert into each other; any other wrong kind throws a FormatError that names the
// field. JSON knows no infinite number: one is written as null, which leaves the float or double as it is when read.

namespace Engine {

using Json = nlohmann::ordered_json;

// A JSON value kept as the text it came as.
struct JsonText {
    std::string text = "null";
};

// A map that keeps the order of its rows.
template <class T>
using OrderedMap = std::vector<std::pair<std::string, T>>;

// How a type stands in JSON. Types with fields, numbers, texts, enumerations, optionals, shared records, lists and maps
// have a form; give others one by specialising this.
template <class T>
struct JsonForm;

namespace Detail {

// The form of a type without the type itself (type erasure). Most work is done with this in plain functions, as
// templates are compiled anew in every file.
struct Form {
    void (*write)(Json& out, const void* value);
    void (*read)(const Json& in, void* value);
};
template <class T>
inline constexpr Form kForm{
    [](Json& out, const void* value) { JsonForm<T>::Write(out, *static_cast<const T*>(value)); },
    [](const Json& in, void* value) { JsonForm<T>::Read(in, *static_cast<T*>(value)); }};

// The few things that templates need of the JSON library, so that its header stays out of ours.
void WriteNull(Json& out);
bool IsNull(const Json& in);
Json& AppendElement(Json& list);
void StartList(Json& out);
size_t ListSize(const Json& in);
// An error within the element tells which one it is, from 1.
void ReadElement(const Json& in, size_t index, const Form& form, void* element);
Json& AddMember(Json& object, const std::string& name);
void StartObject(Json& out);
void EachMember(const Json& in, const std::function<void(const std::string& name, const Json& value)>& call);
void WriteInteger(Json& out, int64_t value);
void WriteUnsigned(Json& out, uint64_t value);
int64_t ReadInteger(const Json& in, int64_t least, int64_t most);
uint64_t ReadUnsigned(const Json& in);
const std::string* TextIn(const Json& in);
int64_t WholeNumberKey(const std::string& name);

struct RecordField {
    std::string name;
    FieldOption option;
    ptrdiff_t place = 0;  // from the record's start
    const Form* form = nullptr;
    std::function<void(Json& out, const void* record)> compute;  // a read-only value, which has no place and form
};
using RecordFields = std::vector<RecordField>;

void AddField(RecordFields& fields, const char* name, FieldOption option, const void* record, const void* member,
              const Form& form);
void WriteRecord(Json& out, const void* record, const RecordFields& fields);
void ReadRecord(const Json& in, void* record, const RecordFields& fields);

std::string WriteText(const Form& form, const void* value);
enum class Unknown { Skip, Refuse };  // what becomes of members that no field takes
void ReadText(std::string_view text, const Form& form, void* value, Unknown unknown = Unknown::Skip);
// Reads one member of the object in the text, and tells whether there is one of that name.
bool ReadMember(std::string_view text, const std::string& name, const Form& form, void* value, Unknown unknown);

// Collects the fields of a record and of its bases. The places are measured at any record of that type.
template <class Record>
struct FieldCollector {
    const Record& record;
    RecordFields& fields;

    template <class BaseRecord>
    void Base() {
        BaseRecord::VisitFields(*this);
    }
    template <class Member, class Class>
    void Field(const char* name, Member Class::*member, FieldOption option = {}) {
        AddField(fields, name, option, &record, &(record.*member), kForm<Member>);
    }
    template <class Getter>
    void ReadOnly(const char* name, Getter getter) {
        const auto compute = [getter](Json& out, const void* whole) {
            const auto value = std::invoke(getter, *static_cast<const Record*>(whole));
            JsonForm<std::decay_t<decltype(value)>>::Write(out, value);
        };
        fields.push_back({name, {}, 0, nullptr, compute});
    }
};

template <class T>
const RecordFields& FieldsOf(const T& record) {
    static const RecordFields fields = [&record] {
        RecordFields list;
        FieldCollector<T> collector{record, list};
        T::VisitFields(collector);
        return list;
    }();
    return fields;
}

}  // namespace Detail

// The record, list or value as compact JSON text.
template <class T>
std::string ToJson(const T& value) {
    return Detail::WriteText(Detail::kForm<T>, &value);
}

// Reads the text into an existing record. After an exception the record may be half filled.
template <class T>
void ReadJson(std::string_view text, T& into) {
    Detail::ReadText(text, Detail::kForm<T>, &into);
}

template <class T>
T FromJson(std::string_view text) {
    T value{};
    ReadJson(text, value);
    return value;
}

// The same for a file of our own. A member that no field takes is a slip of the pen there, and throws.
template <class T>
T FromOwnJson(std::string_view text) {
    T value{};
    Detail::ReadText(text, Detail::kForm<T>, &value, Detail::Unknown::Refuse);
    return value;
}

// The forms.

#define ENGINE_DECLARE_FORM(Type)                     \
    template <>                                       \
    struct JsonForm<Type> {                           \
        static void Write(Json& out, const Type& in); \
        static void Read(const Json& in, Type& out);  \
    };
ENGINE_DECLARE_FORM(bool)
ENGINE_DECLARE_FORM(float)
ENGINE_DECLARE_FORM(double)
ENGINE_DECLARE_FORM(std::string)
ENGINE_DECLARE_FORM(DateTime)
ENGINE_DECLARE_FORM(Decimal)
ENGINE_DECLARE_FORM(JsonText)
#undef ENGINE_DECLARE_FORM

template <std::integral T>
struct JsonForm<T> {
    static void Write(Json& out, T in) {
        if constexpr (std::is_unsigned_v<T>) Detail::WriteUnsigned(out, in);
        else Detail::WriteInteger(out, in);
    }
    static void Read(const Json& in, T& out) {
        if constexpr (std::is_same_v<T, uint64_t>) out = Detail::ReadUnsigned(in);
        else
            out = static_cast<T>(Detail::ReadInteger(in, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    }
};

template <class T>
requires std::is_enum_v<T>
struct JsonForm<T> {
    static void Write(Json& out, T in) { Detail::WriteInteger(out, static_cast<int64_t>(in)); }
    static void Read(const Json& in, T& out) {
        if (const std::string* name = Detail::TextIn(in)) {
            if (const auto value = EnumFromName<T>(*name)) {
                out = *value;
                return;
            }
        }
        out = static_cast<T>(Detail::ReadInteger(in, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
    }
};

template <HasFields T>
struct JsonForm<T> {
    static void Write(Json& out, const T& in) { Detail::WriteRecord(out, &in, Detail::FieldsOf(in)); }
    static void Read(const Json& in, T& out) { Detail::ReadRecord(in, &out, Detail::FieldsOf(out)); }
};

template <class T>
struct JsonForm<std::optional<T>> {
    static void Write(Json& out, const std::optional<T>& in) {
        in ? JsonForm<T>::Write(out, *in) : Detail::WriteNull(out);
    }
    static void Read(const Json& in, std::optional<T>& out) {
        if (Detail::IsNull(in)) return out.reset();
        if (!out) out.emplace();
        JsonForm<T>::Read(in, *out);
    }
};

template <class T>
struct JsonForm<std::shared_ptr<T>> {
    static void Write(Json& out, const std::shared_ptr<T>& in) {
        in ? JsonForm<T>::Write(out, *in) : Detail::WriteNull(out);
    }
    static void Read(const Json& in, std::shared_ptr<T>& out) {
        if (Detail::IsNull(in)) return out.reset();
        if (!out) out = std::make_shared<T>();
        JsonForm<T>::Read(in, *out);
    }
};

template <class T>
struct JsonForm<std::vector<T>> {
    static void Write(Json& out, const std::vector<T>& in) {
        Detail::StartList(out);
        for (const T& element : in) JsonForm<T>::Write(Detail::AppendElement(out), element);
    }
    static void Read(const Json& in, std::vector<T>& out) {
        std::vector<T> list(Detail::ListSize(in));
        for (size_t i = 0; i < list.size(); ++i) {
            T element{};  // a separate one, as the elements of a vector<bool> are no objects
            Detail::ReadElement(in, i, Detail::kForm<T>, &element);
            list[i] = std::move(element);
        }
        out = std::move(list);
    }
};

template <class T>
struct JsonForm<OrderedMap<T>> {
    static void Write(Json& out, const OrderedMap<T>& in) {
        Detail::StartObject(out);
        for (const auto& [name, value] : in) JsonForm<T>::Write(Detail::AddMember(out, name), value);
    }
    static void Read(const Json& in, OrderedMap<T>& out) {
        out.clear();
        Detail::EachMember(in, [&](const std::string& name, const Json& value) {
            JsonForm<T>::Read(value, out.emplace_back(name, T{}).second);
        });
    }
};

// Maps are written in the order of their keys; whole numbers may be keys too.
template <class Key, class T>
struct JsonForm<std::map<Key, T>> {
    static void Write(Json& out, const std::map<Key, T>& in) {
        Detail::StartObject(out);
        for (const auto& [key, value] : in) {
            if constexpr (std::integral<Key>) JsonForm<T>::Write(Detail::AddMember(out, std::to_string(key)), value);
            else JsonForm<T>::Write(Detail::AddMember(out, key), value);
        }
    }
    static void Read(const Json& in, std::map<Key, T>& out) {
        out.clear();
        Detail::EachMember(in, [&](const std::string& name, const Json& value) {
            if constexpr (std::integral<Key>) {
                JsonForm<T>::Read(value, out[static_cast<Key>(Detail::WholeNumberKey(name))]);
            } else {
                JsonForm<T>::Read(value, out[name]);
            }
        });
    }
};

template <>
struct JsonForm<Vec2> {
    static void Write(Json& out, const Vec2& in);
    static void Read(const Json& in, Vec2& out);
};
// "#RRGGBB" or "#RRGGBBAA".
template <>
struct JsonForm<Color> {
    static void Write(Json& out, const Color& in);
    static void Read(const Json& in, Color& out);
};
template <>
struct JsonForm<Rect> {
    static void Write(Json& out, const Rect& in);
    static void Read(const Json& in, Rect& out);
};

}  // namespace Engine
