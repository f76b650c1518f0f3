#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

namespace Tarvo::Core::JsonUtil {

// The JSON that the ads SDK speaks, and in which the ads engine keeps entries on the device. The reader takes more than
// strict JSON: commas may be missing or too many, and what follows the first value is not looked at.
class Json {
  public:
    using Value = nlohmann::ordered_json;

    // Null for a text that makes no sense, or in place of the part that makes none. Only a number that cannot be read,
    // or a bad "\u", throws a FormatError.
    static Value Deserialize(std::string_view json);

    // Without blanks, everything beyond ASCII as "\u00e9", numbers with up to 15 digits.
    static std::string Serialize(const Value& value);
    // The same with each member of an object on a line of its own.
    static std::string SerializeHumanReadable(const Value& value);
};

}  // namespace Tarvo::Core::JsonUtil
