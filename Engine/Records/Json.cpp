#include "Engine/Records/Json.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <utility>

#include "Engine/Core/Text.h"
#include "Engine/Records/ParseJson.h"

namespace Engine {
namespace Detail {
namespace {

[[noreturn]] void WrongKind(const Json& in, const char* expected) {
    throw FormatError(std::string("expected ") + expected + ", found " + in.type_name());
}

double ReadNumber(const Json& in) {
    if (in.is_number()) return in.get<double>();
    if (const std::string* text = TextIn(in)) {
        if (const auto number = Text::ToNumber(*text)) return *number;
    }
    WrongKind(in, "a number");
}

// What holds while a text is read.
struct UnknownMembers {
    explicit UnknownMembers(Unknown unknown) : before(std::exchange(now, unknown)) {}
    ~UnknownMembers() { now = before; }

    static inline Unknown now = Unknown::Skip;
    const Unknown before;
};

// What an infinite number was written as. In a file of our own a null is a slip of the pen.
bool StandsForInfinite(const Json& in) { return in.is_null() && UnknownMembers::now == Unknown::Skip; }

void RefuseUnknown(const Json::object_t& members, const RecordFields& fields) {
    for (const auto& [name, value] : members) {
        const auto isIt = [&](const RecordField& field) { return Text::EqualNoCase(field.name, name); };
        if (std::ranges::none_of(fields, isIt)) throw FormatError(name + ": there is no such field");
    }
}

// An error within the value tells its name.
void ReadNamed(const std::string& name, const Json& in, const Form& form, void* value) {
    try {
        form.read(in, value);
    } catch (const FormatError& error) {
        throw FormatError(name + ": " + error.what());
    }
}

std::string Dump(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

}  // namespace

void WriteNull(Json& out) { out = nullptr; }
bool IsNull(const Json& in) { return in.is_null(); }

void StartList(Json& out) { out = Json::array(); }
Json& AppendElement(Json& list) { return list.emplace_back(); }
size_t ListSize(const Json& in) {
    if (in.is_null()) return 0;
    if (!in.is_array()) WrongKind(in, "a list");
    return in.size();
}
void ReadElement(const Json& in, size_t index, const Form& form, void* element) {
    try {
        form.read(in[index], element);
    } catch (const FormatError& error) {
        throw FormatError("row " + std::to_string(index + 1) + ": " + error.what());
    }
}

void StartObject(Json& out) { out = Json::object(); }
Json& AddMember(Json& object, const std::string& name) {
    // Straight to the end of the members: names come from our own tables, so looking for an equal one is wasted.
    auto& members = object.get_ref<Json::object_t&>();
    return static_cast<std::vector<Json::object_t::value_type>&>(members).emplace_back(name, nullptr).second;
}
void EachMember(const Json& in, const std::function<void(const std::string&, const Json&)>& call) {
    if (in.is_null()) return;
    if (!in.is_object()) WrongKind(in, "an object");
    for (const auto& [name, value] : in.items()) call(name, value);
}

void WriteInteger(Json& out, int64_t value) { out = value; }
void WriteUnsigned(Json& out, uint64_t value) { out = value; }

int64_t ReadInteger(const Json& in, int64_t least, int64_t most) {
    int64_t value = 0;
    if (in.is_number_integer() && !(in.is_number_unsigned() && in.get<uint64_t>() > INT64_MAX)) {
        value = in.get<int64_t>();
    } else if (const std::string* text = TextIn(in); text && Text::ToInteger(*text)) {
        value = *Text::ToInteger(*text);
    } else {
        const double number = ReadNumber(in);
        if (number != std::trunc(number) || std::fabs(number) > 9e15) WrongKind(in, "a whole number");
        value = static_cast<int64_t>(number);
    }
    if (value < least || value > most) throw FormatError("the number " + std::to_string(value) + " is out of range");
    return value;
}

uint64_t ReadUnsigned(const Json& in) {
    if (in.is_number_unsigned()) return in.get<uint64_t>();
    return static_cast<uint64_t>(ReadInteger(in, 0, INT64_MAX));
}

const std::string* TextIn(const Json& in) { return in.get_ptr<const std::string*>(); }

int64_t WholeNumberKey(const std::string& name) {
    if (const auto key = Text::ToInteger(name)) return *key;
    throw FormatError("the key \"" + name + "\" is no whole number");
}

void AddField(RecordFields& fields, const char* name, FieldOption option, const void* record, const void* member,
              const Form& form) {
    const ptrdiff_t place = static_cast<const char*>(member) - static_cast<const char*>(record);
    fields.push_back({name, option, place, &form, {}});
}

void WriteRecord(Json& out, const void* record, const RecordFields& fields) {
    StartObject(out);
    for (const RecordField& field : fields) {
        if (!field.form) continue;
        Json& value = AddMember(out, field.name);
        field.form->write(value, static_cast<const char*>(record) + field.place);
        if (field.option.leftOutWhenNull && value.is_null()) out.get_ref<Json::object_t&>().pop_back();
    }
    // Values that are computed come after all fields, wherever they were declared.
    for (const RecordField& field : fields) {
        if (field.compute) field.compute(AddMember(out, field.name), record);
    }
}

void ReadRecord(const Json& in, void* record, const RecordFields& fields) {
    if (!in.is_object()) WrongKind(in, "an object");
    const auto& members = in.get_ref<const Json::object_t&>();
    if (UnknownMembers::now == Unknown::Refuse) RefuseUnknown(members, fields);
    for (const RecordField& field : fields) {
        if (!field.form) continue;
        auto found = std::ranges::find_if(members, [&](const auto& member) { return member.first == field.name; });
        if (found == members.end()) {
            found = std::ranges::find_if(
                members, [&](const auto& member) { return Text::EqualNoCase(member.first, field.name); });
        }
        if (found == members.end()) continue;
        ReadNamed(field.name, found->second, *field.form, static_cast<char*>(record) + field.place);
    }
}

std::string WriteText(const Form& form, const void* value) {
    Json json;
    form.write(json, value);
    return Dump(json);
}

void ReadText(std::string_view text, const Form& form, void* value, Unknown unknown) {
    const Json json = ParseJson(text);
    const UnknownMembers during(unknown);
    form.read(json, value);
}

bool ReadMember(std::string_view text, const std::string& name, const Form& form, void* value, Unknown unknown) {
    const Json json = ParseJson(text);
    if (!json.is_object()) WrongKind(json, "an object");
    const auto member = json.find(name);
    if (member == json.end()) return false;
    const UnknownMembers during(unknown);
    ReadNamed(name, *member, form, value);
    return true;
}

}  // namespace Detail

void JsonForm<bool>::Write(Json& out, const bool& in) { out = in; }
void JsonForm<bool>::Read(const Json& in, bool& out) {
    if (in.is_boolean()) {
        out = in.get<bool>();
    } else if (const std::string* text = Detail::TextIn(in); text && Text::EqualNoCase(*text, "true")) {
        out = true;
    } else if (text && Text::EqualNoCase(*text, "false")) {
        out = false;
    } else {
        out = Detail::ReadNumber(in) != 0;
    }
}

void JsonForm<double>::Write(Json& out, const double& in) { out = in; }
void JsonForm<double>::Read(const Json& in, double& out) {
    if (!Detail::StandsForInfinite(in)) out = Detail::ReadNumber(in);
}

// The library writes doubles only. The double that is nearest to the float's shortest text is written as that text.
void JsonForm<float>::Write(Json& out, const float& in) {
    if (std::isfinite(in)) out = *Text::ToNumber(Text::Shortest(in));
    else out = nullptr;
}
void JsonForm<float>::Read(const Json& in, float& out) {
    if (!Detail::StandsForInfinite(in)) out = static_cast<float>(Detail::ReadNumber(in));
}

void JsonForm<std::string>::Write(Json& out, const std::string& in) { out = in; }
void JsonForm<std::string>::Read(const Json& in, std::string& out) {
    if (in.is_null()) out.clear();
    else if (const std::string* text = Detail::TextIn(in)) out = *text;
    else if (in.is_number()) out = Detail::Dump(in);
    else if (in.is_boolean()) out = Text::Of(in.get<bool>());
    else Detail::WrongKind(in, "a text");
}

void JsonForm<DateTime>::Write(Json& out, const DateTime& in) { out = in.ToIso(); }
void JsonForm<DateTime>::Read(const Json& in, DateTime& out) {
    const std::string* text = Detail::TextIn(in);
    const auto date = text ? DateTime::FromIso(*text) : std::nullopt;
    if (!date) Detail::WrongKind(in, "a date");
    out = *date;
}

void JsonForm<Decimal>::Write(Json& out, const Decimal& in) { out = in.ToDouble(); }
void JsonForm<Decimal>::Read(const Json& in, Decimal& out) {
    const std::string* text = Detail::TextIn(in);
    const auto number = Decimal::Parse(text ? *text : Detail::Dump(in));
    if (!number) Detail::WrongKind(in, "a decimal number");
    out = *number;
}

void JsonForm<JsonText>::Write(Json& out, const JsonText& in) { out = ParseJson(in.text); }
void JsonForm<JsonText>::Read(const Json& in, JsonText& out) { out.text = Detail::Dump(in); }

namespace {

struct PointRecord {
    float x = 0, y = 0;
    FIELDS(PointRecord, x, y)
};
struct RectRecord {
    float x = 0, y = 0, width = 0, height = 0;
    FIELDS(RectRecord, x, y, width, height)
};

}  // namespace

void JsonForm<Vec2>::Write(Json& out, const Vec2& in) { JsonForm<PointRecord>::Write(out, {in.x, in.y}); }
void JsonForm<Vec2>::Read(const Json& in, Vec2& out) {
    PointRecord point{out.x, out.y};
    JsonForm<PointRecord>::Read(in, point);
    out = {point.x, point.y};
}
void JsonForm<Color>::Write(Json& out, const Color& in) {
    std::string text = "#";
    for (const float part : {in.r, in.g, in.b, in.a}) {
        const int value = static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
        text += "0123456789abcdef"[value / 16];
        text += "0123456789abcdef"[value % 16];
    }
    out = text;
}
void JsonForm<Color>::Read(const Json& in, Color& out) {
    const std::string* text = Detail::TextIn(in);
    const auto color = text ? Text::ToColor(*text) : std::nullopt;
    if (!color) Detail::WrongKind(in, "a colour like \"#RRGGBB\"");
    out = *color;
}
void JsonForm<Rect>::Write(Json& out, const Rect& in) {
    JsonForm<RectRecord>::Write(out, {in.x, in.y, in.width, in.height});
}
void JsonForm<Rect>::Read(const Json& in, Rect& out) {
    RectRecord rect{out.x, out.y, out.width, out.height};
    JsonForm<RectRecord>::Read(in, rect);
    out = {rect.x, rect.y, rect.width, rect.height};
}

}  // namespace Engine
