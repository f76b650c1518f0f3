/*
 * Gathers what Device tells about the machine from uname, the environment and the firmware's
 * product name under /sys. Instance() runs the three helpers once, at its first call, and each has
 * a fixed text to fall back on when its source says nothing.
 */
#include "Engine/Platform/Device.h"

#include <sys/utsname.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>

#include "Engine/Core/Text.h"

namespace Engine {
namespace {

// "de_DE" out of "de_DE.UTF-8"; the plain "C" says nothing.
std::string SystemLocale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string locale(value);
        const std::string plain = locale.substr(0, locale.find_first_of(".@"));
        // Ends the search instead of trying the next name, since an earlier variable overrides the
        // later ones: LC_ALL=C with LANG=de_DE.UTF-8 gives "en_US".
        if (plain == "C" || plain == "POSIX") break;
        return plain.find('_') == std::string::npos ? plain + "_" : plain;
    }
    return "en_US";
}

// What its maker calls the machine, where he says anything.
std::string Model() {
    std::string line;
    // Without the file the line stays empty, which counts as no name.
    std::getline(std::ifstream("/sys/class/dmi/id/product_name"), line);
    const std::string name(Text::Trim(line));
    constexpr const char* kNoNames[] = {"", "To Be Filled By O.E.M.", "System Product Name", "Default string"};
    const bool isNone = std::ranges::any_of(kNoNames, [&](const char* none) { return Text::EqualNoCase(name, none); });
    return isNone ? "Desktop" : name;
}

std::string OperatingSystem() {
    utsname name{};
    return uname(&name) == 0 ? std::string(name.sysname) + " " + name.release : "Linux";
}

}  // namespace

Device& Device::Instance() {
    static Device device{.model = Model(), .operatingSystem = OperatingSystem(), .locale = SystemLocale()};
    return device;
}

}  // namespace Engine
