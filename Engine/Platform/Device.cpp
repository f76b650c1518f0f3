#include "Engine/Platform/Device.h"

#include <sys/utsname.h>

#include <cstdio>
#include <cstdlib>

namespace Engine {
namespace {

// The version of the build as one number: 1.2.3 is 10203.
int CodeOf(const char* version) {
    int major = 0, minor = 0, patch = 0;
    std::sscanf(version, "%d.%d.%d", &major, &minor, &patch);
    return major * 10000 + minor * 100 + patch;
}

// "de_DE" out of "de_DE.UTF-8"; the plain "C" says nothing.
std::string SystemLocale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string locale(value);
        const std::string plain = locale.substr(0, locale.find_first_of(".@"));
        if (plain == "C" || plain == "POSIX") break;
        return plain.find('_') == std::string::npos ? plain + "_" : plain;
    }
    return "en_US";
}

std::string OperatingSystem() {
    utsname name{};
    return uname(&name) == 0 ? std::string(name.sysname) + " " + name.release : "Linux";
}

}  // namespace

Device& Device::Current() {
    static Device device{.version = PLONKO_VERSION,
                         .versionCode = CodeOf(PLONKO_VERSION),
                         .applicationId = "com.zazavediv.plonko",
                         .model = "Desktop",
                         .operatingSystem = OperatingSystem(),
                         .locale = SystemLocale()};
    return device;
}

}  // namespace Engine
