#pragma once

#include <string>

namespace ZazaVediv::Framework {
class RijndaelConverter;
}

namespace ZazaVediv::Framework::SDK {

// The files that the analytics client keeps in the player's data folder. All their names begin with kPrefix. Each line
// is encrypted on its own, with the key of "analyticsFiles" in the settings.
struct ClientFiles {
    static constexpr const char* kPrefix = "kest_analytics";
    static constexpr const char* kStore = "kest_analytics_store";
    static constexpr const char* kBuffer = "kest_analytics_buffer";

    static std::string Path(const std::string& name);
    static const RijndaelConverter& Cipher();
    // Also removes the temporary files of interrupted writes. One that cannot be removed is logged, and the others go.
    static void RemoveAll();
};

}  // namespace ZazaVediv::Framework::SDK
