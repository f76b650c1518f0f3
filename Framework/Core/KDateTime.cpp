/*
 * Moves moments from the device's clock to the server's by one difference that all KDateTime
 * objects share.
 */
#include "Framework/Core/KDateTime.h"

#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

Engine::DateTime KDateTime::UtcValue() const {
    // With the device at 12:00:10 and the server at 12:00:00 the difference is +10 s, so 12:00:30
    // becomes 12:00:20. Before the server's time is known, nothing is subtracted.
    return _originalUtcValue - _onlineTimeDifference.value_or(Engine::TimeSpan{});
}

void KDateTime::SetOnlineTimestamp(int64_t onlineTimestamp) {
    const auto device = Engine::DateTime::UtcNow(), server = Engine::DateTime::FromUnixSeconds(onlineTimestamp);
    _onlineTimeDifference = device - server;
    Logger::Of<KDateTime>().Debug(
        "Online Timestamp has been set. ServerTime: {0}, DeviceTime: {1}, TimeDifferenceInSeconds: {2}", server, device,
        _onlineTimeDifference->TotalSeconds());
}

}  // namespace ZazaVediv::Framework
