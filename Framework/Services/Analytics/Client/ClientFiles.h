#pragma once

#include <string>

namespace ZazaVediv::Framework {
class RijndaelConverter;
}

namespace ZazaVediv::Framework::SDK {

// The files that the analytics client keeps for the player. They lie in the data folder, and all their names begin
// alike, whatever is added to them. Their lines are enciphered one by one, as "analyticsFiles" in the settings says.
struct ClientFiles {
    static constexpr const char* kPrefix = "kest_analytics";
    static constexpr const char* kStore = "kest_analytics_store";
    static constexpr const char* kBuffer = "kest_analytics_buffer";

    static std::string Path(const std::string& name);
    static const RijndaelConverter& Cipher();
    // Also what a write that was broken off left behind. One that cannot be removed is logged, and the others go.
    static void RemoveAll();
};

}  // namespace ZazaVediv::Framework::SDK
