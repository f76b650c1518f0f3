/*
 * Asks one address for a sign of life and keeps the outcome in static fields, which say "not
 * connected" and time 0 until the first check ends.
 */
#include "Framework/Core/Network/NetUtils.h"

#include "Engine/Core/DateTime.h"
#include "Engine/Network/Http.h"
#include "Engine/Platform/Settings.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

void NetUtils::CheckConnection(Engine::Callback<void(bool)> statusCallback) {
    Engine::Http::Send({.url = Engine::Settings::Get<std::string>("reachability"), .timeout = 10},
                       [statusCallback = std::move(statusCallback)](const Engine::HttpReply& reply) {
                           // An error status counts as connected, since a server had to answer to
                           // send it.
                           _connected = reply.result != Engine::HttpResult::ConnectionError;
                           _lastCheckTimestamp = Engine::DateTime::UtcNow().UnixSeconds();
                           Logger::Of<NetUtils>().Info("Client connection status: {0}!",
                                                       _connected ? "CONNECTED" : "DISCONNECTED");
                           // Called last, so that the callback already finds the new state in the
                           // static fields.
                           statusCallback(_connected);
                       });
}

}  // namespace ZazaVediv::Framework
