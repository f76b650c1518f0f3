#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"

#include "Engine/Core/DateTime.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Information/DeviceInfo.h"

namespace ZazaVediv::Framework {

RestBaseRequest::RestBaseRequest(std::string userId, std::string sdkVersion)
    : requestTimestamp(Engine::DateTime::UtcNow().UnixSeconds()),
      appId(ApplicationInfo::ApplicationId()),
      appVersion(ApplicationInfo::Version()),
      userId(std::move(userId)),
      platform(Engine::Text::Lower(Engine::EnumName(DeviceInfo::PlatformForRestRequests()))),
      sdkVersion(std::move(sdkVersion)) {}

}  // namespace ZazaVediv::Framework
