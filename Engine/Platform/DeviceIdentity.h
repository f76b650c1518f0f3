#pragma once

#include <optional>
#include <string>

namespace Engine {

// The ids by which a phone can be recognised. Here the device's id and the one that all programs of a maker share are
// made from the machine's own, which itself never leaves the machine; an advertising id does not exist, so the player
// counts as one who limits tracking.
struct DeviceIdentity {
    enum class Loading { InProgress, Loaded, Failed };

    std::optional<std::string> deviceId;
    std::optional<std::string> advertisingId;
    bool limitsAdTracking = true;
    // Whether `appSetId` is there yet. On a phone it takes a while.
    Loading appSetLoading = Loading::Failed;
    int appSetScope = 2;  // 1 for this program only, 2 for all of its maker
    std::optional<std::string> appSetId;
    // By which its files are told from those of the player's other computers: "laptop-3fa9", of letters, digits and
    // "-".
    std::string computer = "computer";

    // Read at first use. Tests may change it.
    static DeviceIdentity& Instance();
};

}  // namespace Engine
