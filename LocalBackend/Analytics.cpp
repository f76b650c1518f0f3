#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;

// One event a request. Whoever hears anything but these two letters keeps the event and sends it again.
std::string TakeEvent(const Call& call) {
    call.Read<Engine::OrderedMap<Engine::JsonText>>();
    return "ok";
}

}  // namespace

Endpoints Analytics() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/", TakeEvent},
        {Post, "/id-mapping", TakeEvent},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
