/*
 * Writes log lines that begin with the tag and the caller's class, which ClassOf cuts out of the
 * function name in std::source_location. With NDEBUG defined Log writes nothing, while warnings
 * and errors are still written.
 */
#include "Debug/C_Debug_.h"

#include <string_view>

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

namespace ZazaVediv::CustomLog {
namespace {

#ifdef NDEBUG
constexpr bool kIsDevelopmentBuild = false;
#else
constexpr bool kIsDevelopmentBuild = true;
#endif

// "std::vector<int> Plonko::Shop::Prices(int) const" is a method of Shop. What stands in angle brackets does not count.
std::string ClassOf(std::string_view function) {
    std::string path;
    int depth = 0;
    for (const char letter : function) {
        // The depth rises before the checks and falls after them, so both brackets are left out
        // along with what they enclose.
        if (letter == '<') ++depth;
        if (depth == 0 && letter == '(') break;
        // A space outside brackets ends the return type, so the path starts again.
        if (depth == 0 && letter == ' ') path.clear();
        else if (depth == 0) path += letter;
        if (letter == '>') --depth;
    }
    // "Plonko::Shop::Prices" gives three names, and the last but one is Shop. A single name has
    // nothing before it.
    const auto names = Engine::Text::Split(Engine::Text::Replace(path, "::", ":"), ':');
    return names.size() < 2 ? "NoClass" : names[names.size() - 2];
}

}  // namespace

std::string C_Debug_::CurrentClass(std::source_location from) { return "[" + ClassOf(from.function_name()) + "]"; }

void C_Debug_::Log(const std::string& message, std::source_location from) {
    if (kIsDevelopmentBuild) Engine::Log::Plain("{0} : {1} : {2}", TAG, CurrentClass(from), message);
}

void C_Debug_::LogWarning(const std::string& message, std::source_location from) {
    Engine::Log::Warning("{0} : {1} : {2}", TAG, CurrentClass(from), message);
}

void C_Debug_::LogError(const std::string& message, std::source_location from) {
    Engine::Log::Error("{0} : {1} :{2}", TAG, CurrentClass(from), message);
}

}  // namespace ZazaVediv::CustomLog
