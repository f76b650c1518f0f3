/*
 * Writes a JSON value into a string with a stack of open groups instead of recursion, so that the
 * work can stop between two elements and go on later. Begin writes a plain value whole or opens a
 * group; Serialize goes on with the innermost group and closes it after its last element.
 */
#include "Packages/Json/JsonCoroutine.h"

#include <chrono>

namespace Tarvo::Core::JsonUtil {

Json::Value JsonCoroutine::Deserialize(std::string_view json) { return Json::Deserialize(json); }

void JsonCoroutine::Serialize(const Json::Value& value, std::string& builder) {
    if (value.is_null()) return;
    Serializer serializer(value, builder);
    while (serializer.Serialize()) {}
}

void JsonCoroutine::Serializer::Begin(const Json::Value& value) {
    if (!value.is_structured()) {
        _builder += Json::Serialize(value);
        return;
    }
    _builder += value.is_object() ? '{' : '[';
    _open.push_back({&value, 0});
}

bool JsonCoroutine::Serializer::Serialize() {
    using Clock = std::chrono::steady_clock;
    const auto deadline = Clock::now() + std::chrono::milliseconds(5);
    while (!_open.empty() && Clock::now() < deadline) {
        auto& [group, next] = _open.back();
        if (next == group->size()) {
            _builder += group->is_object() ? '}' : ']';
            _open.pop_back();
            continue;
        }
        if (next > 0) _builder += ',';
        // Moved on before Begin is called, whose push_back may move the vector's elements and
        // leave the references group and next dangling.
        const size_t index = next++;
        if (group->is_array()) Begin((*group)[index]);
        else {
            const auto& [key, value] = *(group->get_ref<const Json::Value::object_t&>().begin() + index);
            _builder += Json::Serialize(key) + ":";
            Begin(value);
        }
    }
    return !_open.empty();
}

}  // namespace Tarvo::Core::JsonUtil
