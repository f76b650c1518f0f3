#pragma once

#include <string>
#include <string_view>

namespace Engine {

std::string ToBase64(std::string_view bytes);
// Throws a FormatError for a text that is no Base64.
std::string FromBase64(std::string_view base64);

}  // namespace Engine
