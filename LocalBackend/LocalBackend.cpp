/*
 * Routes a request to the endpoint that answers it and turns the outcome into an HTTP reply.
 * Answer calls Ask, which cuts the path out of the address, finds the server by prefix and the
 * endpoint by pattern and method, and runs its handler. Refusals come back as exceptions, which
 * Answer passes to Refuse.
 */
#include "LocalBackend/LocalBackend.h"

#include <fnmatch.h>

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Network/LocalServers.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

// All that the backend is. The paths are those of the addresses in Assets/settings.json.
constexpr struct {
    std::string_view path;
    Endpoints (*endpoints)();
} kServers[] = {
    {"/api", PublicApi},        {"/proxy", TokenProxy},         {"/instruments", Instruments},
    {"/time", InstrumentsTime}, {"/compliance/v2", Compliance}, {"/analytics", Analytics},
    {"/abtests/v2", ABTests},   {"/worldtime", WorldTime},      {"/crm/v1", Crm},
    {"/values", KeyValueStore},
};

std::string PathOf(const std::string& url) {
    // Behind the origin, "/time/?x=1" gives "/time/". An address without a path gives its own size
    // as start and so an empty text; with npos, substr would throw.
    const size_t start = std::min(url.find('/', url.find("://") + 3), url.size());
    return url.substr(start, url.find_first_of("?#", start) - start);
}

std::string Ask(const Engine::HttpRequest& request) {
    const std::string path = PathOf(request.url);
    for (const auto& server : kServers) {
        if (!path.starts_with(server.path)) continue;
        // Call refers to the request's headers and body, so it must not outlive the request.
        const Call call{path.substr(server.path.size()), request.headers, request.body};
        for (const Endpoint& endpoint : server.endpoints()) {
            // FNM_PATHNAME keeps "*" from matching a "/". A fitting path with another method is
            // passed over, so it can end in the 404 below.
            const bool isMeant = fnmatch(endpoint.path, call.path.c_str(), FNM_PATHNAME) == 0;
            if (isMeant && endpoint.method == request.method) return endpoint.answer(call);
        }
    }
    throw Refusal(404, Refusal::NotFound, "There is nothing to " + Engine::EnumName(request.method) + " at " + path);
}

Engine::HttpReply Refuse(int status, Refusal::Code code, const std::string& message) {
    Framework::RestErrorResponse error;
    error.responseTimestamp = Now();
    error.status = "error";
    error.errorCode = code;
    error.errorMessage = message;
    return {.status = status, .body = Engine::ToJson(error)};
}

}  // namespace

void Start() { Engine::LocalServers::Add(kOrigin, Answer); }

Engine::HttpReply Answer(const Engine::HttpRequest& request) {
    try {
        return {.status = 200, .body = Ask(request)};
    } catch (const Refusal& refusal) {
        return Refuse(refusal.status, refusal.code, refusal.what());
    } catch (const Engine::FormatError& error) {
        return Refuse(400, Refusal::CouldNotReadBody, error.what());
    }
}

}  // namespace ZazaVediv::LocalBackend
