/*
 * Turns the steps of a patch into JSON and back. A table tells for each operation whether it
 * carries a "from" and a "value"; writing and reading both look up its row, so an unknown
 * operation throws in either direction. The list functions keep a null list apart from an empty
 * one and leave each step to JsonPatchOperation.
 */
#include "Packages/Json/JsonPatch.h"

#include "Engine/Core/Error.h"
#include "Engine/Core/Format.h"
#include "Packages/Json/Json.h"

namespace Tarvo::Core::JsonUtil {
namespace {

struct Kind {
    std::string_view op;
    bool hasFrom, hasValue;
};
constexpr Kind kKinds[] = {{"add", false, true},  {"remove", false, false}, {"replace", false, true},
                           {"copy", true, false}, {"move", true, false},    {"test", false, true}};

const Kind& KindOf(std::string_view op) {
    for (const Kind& kind : kKinds) {
        if (kind.op == op) return kind;
    }
    throw Engine::InvalidArgument(Engine::Text::Format("Unexpected operation type: {0}", op));
}

void Put(JsonFragment& json, std::string_view key, const std::optional<std::string>& text) {
    text ? json.Put(key, *text) : json.PutNull(key);
}

}  // namespace

JsonFragment JsonPatchOperation::ToJson() const {
    JsonFragment json;
    ToJson(json);
    return json;
}

void JsonPatchOperation::ToJson(JsonFragment& json) const {
    const Kind& kind = KindOf(Op);
    // Checked before the object is opened, so that this error leaves nothing half written in json.
    if (kind.hasValue && !Value) throw Engine::NullReference("the value of \"" + Op + "\" is missing");
    json.ObjectBegin();
    json.Put("op", Op);
    if (kind.hasFrom) Put(json, "from", From);
    Put(json, "path", Path);
    if (kind.hasValue) json.Put("value", *Value);
    json.ObjectEnd();
}

std::optional<JsonPatchOperation> JsonPatchOperation::Parse(JsonReader& reader) {
    if (!reader.ReadObjectStart()) return std::nullopt;
    JsonPatchOperation read;
    while (const auto key = reader.ReadKey()) {
        // A null for "op" or "path" throws std::bad_optional_access from value(), while "from"
        // takes a null as no text.
        if (*key == "op") read.Op = reader.ReadString().value().ToString();
        else if (*key == "path") read.Path = reader.ReadString().value().ToString();
        else if (*key == "from") {
            const auto from = reader.ReadString();
            read.From = from ? std::optional(from->ToString()) : std::nullopt;
        } else if (*key == "value") read.Value.emplace(Json::Serialize(reader.ReadObject()));
        else reader.IgnoreObject();
    }
    // The members may come in any order, so what the operation does not use is dropped only after
    // the whole object is read: a "remove" loses its "value". Without an "op" the name is still
    // empty, which throws here.
    const Kind& kind = KindOf(read.Op);
    if (!kind.hasFrom) read.From.reset();
    if (!kind.hasValue) read.Value.reset();
    return read;
}

std::optional<JsonPatchOperationUtil::Operations> JsonPatchOperationUtil::Parse(std::string_view json) {
    JsonReader reader(json);
    return JsonReaderUtils::ParseList(reader, JsonPatchOperation::Parse);
}

JsonFragment JsonPatchOperationUtil::ToJson(const std::optional<Operations>& operations) {
    JsonFragment json;
    if (!operations) {
        json.WriteNull();
        return json;
    }
    json.ArrayBegin();
    for (const auto& operation : *operations) operation.value().ToJson(json);
    json.ArrayEnd();
    return json;
}

}  // namespace Tarvo::Core::JsonUtil
