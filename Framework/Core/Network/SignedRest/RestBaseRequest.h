#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Framework {

// What every signed request tells about itself. The own fields of a request follow.
struct RestBaseRequest {
    RestBaseRequest() = default;
    // Made now, by this application on this device.
    RestBaseRequest(std::string userId, std::string sdkVersion);

    int64_t requestTimestamp = 0;       // seconds since 1970
    std::optional<std::string> header;  // a hash over some fields, where the server wants one
    std::string appId;
    std::string appVersion;
    std::string userId;
    std::string platform;
    std::optional<std::string> segments;
    std::string sdkVersion;

    FIELDS(RestBaseRequest, requestTimestamp, header, appId, appVersion, userId, platform, segments, sdkVersion)
};

}  // namespace ZazaVediv::Framework
