/*
 * Keeps a table from origins to handler functions and answers requests to them without the
 * network. Take moves a matching request and its callback into a NextFrame task, which runs the
 * handler and then the callback.
 */
#include "Engine/Network/LocalServers.h"

#include <map>
#include <utility>

#include "Engine/Core/Application.h"
#include "Engine/Core/Guard.h"

namespace Engine {
namespace {

std::map<std::string, LocalServers::Handler> handlers;

std::string OriginOf(const std::string& url) { return url.substr(0, url.find('/', url.find("://") + 3)); }

HttpReply Ask(const LocalServers::Handler& handler, const HttpRequest& request) {
    HttpReply reply{.status = 500};  // if the handler throws
    Guarded("local server", [&] { reply = handler(request); });
    if (reply.status >= 400) {
        reply.result = HttpResult::ProtocolError;
        reply.error = "HTTP/1.1 " + std::to_string(reply.status);
    }
    return reply;
}

}  // namespace

void LocalServers::Add(const std::string& origin, Handler handler) { handlers[origin] = std::move(handler); }

bool LocalServers::Has(const std::string& url) { return handlers.contains(OriginOf(url)); }

bool LocalServers::Take(const std::string& url, HttpRequest& request, Http::Callback& callback) {
    const auto found = handlers.find(OriginOf(url));
    // Request and callback are still untouched here, so Http::Send can go on with them.
    if (found == handlers.end()) return false;
    request.url = url;
    NextFrame([handler = found->second, request = std::move(request), callback = std::move(callback)] {
        callback(Ask(handler, request));
    });
    return true;
}

}  // namespace Engine
