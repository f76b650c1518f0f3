#include "Framework/Services/Analytics/Client/HttpAdapter.h"

#include "Engine/Network/Http.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"

namespace ZazaVediv::Framework::SDK {

void HttpAdapter::SendEvent(const KAConfig& configuration, const Event& event, Engine::Callback<void(bool)> callback) {
    const std::optional<std::string>* name = Find(event.d, "ev");
    const bool isAttribution = name && *name == "id_mapping";
    Engine::Http::Send({.method = Engine::HttpMethod::Post,
                        .url = isAttribution ? configuration.AttributionEndPoint() : configuration.endpoint,
                        .headers = {{"Content-Type", "application/json"}},
                        .body = Engine::ToJson(event)},
                       [callback = std::move(callback)](const Engine::HttpReply& reply) {
                           const bool taken = reply.error.empty() && reply.body == "ok";
                           if (!taken) {
                               Logger::Of<HttpAdapter>().Warn(
                                   "There was an error sending event, event will be buffered in local storage. "
                                   "Details: {0} Code: {1}",
                                   reply.error, reply.status);
                           }
                           callback(taken);
                       });
}

}  // namespace ZazaVediv::Framework::SDK
