#pragma once

#include <optional>
#include <string>

namespace ZazaVediv::Framework {

// The ids of the device that the framework knows. Each is asked anew; none when it cannot be had, and an empty text
// when the player does not want it read.
class DataAccessLinks {
  public:
    static constexpr const char* DeviceIdKey = "device-id";
    static constexpr const char* PlatformAdvertisingIdKey = "platform-advertising-id";
    static constexpr const char* PlatformVendorIdKey = "platform-vendor-id";
    // Sent where a server insists on an id and there is none.
    static constexpr const char* DefaultId = "00000000-0000-0000-0000-000000000000";

    std::optional<std::string> DeviceId() const;
    std::optional<std::string> PlatformAdvertisingId() const;
    std::optional<std::string> PlatformVendorId() const;
};

}  // namespace ZazaVediv::Framework
