#include "Framework/Core/Information/DeviceInfo.h"

#include <cmath>

#include "Engine/Platform/Device.h"

namespace ZazaVediv::Framework {

std::string DeviceInfo::Model() { return Engine::Device::Current().model; }

bool DeviceInfo::IsTablet() {
    const Engine::Device& device = Engine::Device::Current();
    const float width = static_cast<float>(device.screenWidth), height = static_cast<float>(device.screenHeight);
    const float dotsPerInch = device.dotsPerInch > 0 ? device.dotsPerInch : 96;
    return std::sqrt(width * width + height * height) / dotsPerInch > 6.0f;
}

}  // namespace ZazaVediv::Framework
