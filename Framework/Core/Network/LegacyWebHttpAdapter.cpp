/*
 * Sends requests so that the reply and a timeout compete for one handler, kept in a shared slot.
 * Whichever comes first empties the slot and calls the handler; the other finds it empty and does
 * nothing. PUT has no such race, as its time limit is left to the engine.
 */
#include "Framework/Core/Network/LegacyWebHttpAdapter.h"

#include <cmath>
#include <memory>

#include "Engine/Core/Time.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"

namespace ZazaVediv::Framework {
namespace {

// Empty once the request is answered.
using Waiting = std::shared_ptr<HttpResponseHandler>;

// The slot is emptied before the call, so a handler that leads back here is not called twice.
void Answer(const Waiting& waiting, const ResponseData& response) {
    if (const auto callback = std::exchange(*waiting, nullptr)) callback(response);
}

// With a limit of 1 and frames of 0.5 it waits three frames, as 0, 0.5 and 1 all pass the check,
// and gives up at 1.5.
Engine::Routine GiveUpAfter(float seconds, Waiting waiting) {
    for (float waited = 0; *waiting && waited <= seconds; waited += Engine::Time::Delta()) {
        co_await Engine::Wait::NextFrame();
    }
    Answer(waiting, ResponseData::TimeoutResponse());
}

}  // namespace

void LegacyWebHttpAdapter::Send(RequestData request, HttpResponseHandler callback) {
    const float timeout = request.timeout.value_or(_timeoutSeconds);
    const bool isPut = request.method == HttpMethod::Put;
    // An empty handler is replaced by one that does nothing, since an empty slot means that the
    // answer was given.
    const auto waiting = std::make_shared<HttpResponseHandler>(callback ? callback : [](const ResponseData&) {});
    Engine::Http::Send(
        {request.method, request.url, request.headers, request.body, isPut ? static_cast<int>(std::ceil(timeout)) : 0},
        [waiting, isPut](const Engine::HttpReply& reply) {
            const bool isSuccess = reply.result == Engine::HttpResult::Success;
            Answer(waiting, {.body = reply.body,
                             .headers = isPut ? Engine::HttpHeaders() : reply.headers,
                             .errorType = isSuccess ? HttpError::None : HttpError::Client,
                             .errorMessage = reply.error});
        });
    if (!isPut) SceneAttachment::AttachCoroutine(GiveUpAfter(timeout, waiting));
}

}  // namespace ZazaVediv::Framework
