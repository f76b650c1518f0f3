/*
 * Turns the engine's callback-style HTTP requests into futures, with a promise shared between the
 * caller's future and the callback that settles it when the reply comes.
 */
#include "Framework/Core/Network/AsyncHttpAdapter.h"

#include <cmath>
#include <memory>

#include "Framework/Core/Errors/KGExceptionHelper.h"

namespace ZazaVediv::Framework {

std::future<Engine::HttpReply> AsyncHttpAdapter::Send(Engine::HttpMethod method, std::string url, std::string payload,
                                                      Engine::HttpHeaders headers) const {
    headers.insert(_defaultHeaders.begin(), _defaultHeaders.end());
    // Shared, because the callback must keep the promise alive after Send has returned.
    const auto result = std::make_shared<std::promise<Engine::HttpReply>>();
    Engine::Http::Send(
        {method, std::move(url), std::move(headers), std::move(payload), static_cast<int>(std::ceil(_timeoutSeconds))},
        [result](Engine::HttpReply reply) {
            using enum Engine::HttpResult;
            // An error status still carries a server's reply, so it fulfils the future; the other
            // results become exceptions.
            if (reply.result == Success || reply.result == ProtocolError) {
                return result->set_value(std::move(reply));
            }
            result->set_exception(std::make_exception_ptr(KGExceptionHelper::CreateException(
                KGCoreErrors::HttpAdapterException, typeid(AsyncHttpAdapter), reply.error)));
        });
    return result->get_future();
}

}  // namespace ZazaVediv::Framework
