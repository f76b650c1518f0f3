/*
 * Gives the handlers what they share: the check of a request's common fields, the clock in
 * seconds, and the player's country taken from the device's locale.
 */
#include "LocalBackend/Endpoint.h"

#include "Engine/Platform/Device.h"

namespace ZazaVediv::LocalBackend {

Framework::RestBaseRequest Call::ReadSender() const {
    const auto sender = Read<Framework::RestBaseRequest>();
    for (const auto* field :
         {&sender.appId, &sender.appVersion, &sender.userId, &sender.platform, &sender.sdkVersion}) {
        if (field->empty()) {
            throw Refusal(400, Refusal::InvalidData, "appId, appVersion, userId, platform and sdkVersion are needed");
        }
    }
    return sender;
}

int64_t Now() { return Engine::DateTime::UtcNow().UnixSeconds(); }

std::string Country() {
    const std::string& locale = Engine::Device::Instance().locale;
    // "en_US" gives "US"; a locale without "_", such as "en", gives an empty text.
    const size_t line = locale.find('_');
    return line == locale.npos ? "" : locale.substr(line + 1, 2);
}

}  // namespace ZazaVediv::LocalBackend
