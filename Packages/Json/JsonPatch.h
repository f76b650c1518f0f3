#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Packages/Json/JsonReader.h"
#include "Packages/Json/JsonWriter.h"

namespace Tarvo::Core::JsonUtil {

// One step of a JSON Patch (RFC 6902): "add", "remove", "replace", "copy", "move" or "test". Steps are read and
// written; nothing here applies them.
struct JsonPatchOperation {
    std::string Op;
    std::optional<std::string> Path;
    std::optional<std::string> From;    // of "copy" and "move"
    std::optional<JsonFragment> Value;  // of "add", "replace" and "test"

    JsonFragment ToJson() const;
    void ToJson(JsonFragment& json) const;

    // Nothing for a null in its place.
    static std::optional<JsonPatchOperation> Parse(JsonReader& reader);
};

inline JsonPatchOperation JsonPatchOperationAdd(std::string path, JsonFragment value) {
    return {"add", std::move(path), {}, std::move(value)};
}
inline JsonPatchOperation JsonPatchOperationRemove(std::string path) { return {"remove", std::move(path), {}, {}}; }
inline JsonPatchOperation JsonPatchOperationReplace(std::string path, JsonFragment value) {
    return {"replace", std::move(path), {}, std::move(value)};
}
inline JsonPatchOperation JsonPatchOperationCopy(std::string from, std::string path) {
    return {"copy", std::move(path), std::move(from), {}};
}
inline JsonPatchOperation JsonPatchOperationMove(std::string from, std::string path) {
    return {"move", std::move(path), std::move(from), {}};
}
inline JsonPatchOperation JsonPatchOperationTest(std::string path, JsonFragment value) {
    return {"test", std::move(path), {}, std::move(value)};
}

struct JsonPatchOperationUtil {
    using Operations = std::vector<std::optional<JsonPatchOperation>>;

    // Nothing for the text "null".
    static std::optional<Operations> Parse(std::string_view json);
    static JsonFragment ToJson(const std::optional<Operations>& operations);
};

}  // namespace Tarvo::Core::JsonUtil
