#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

std::string TellWorldTime(const Call&) {
    const std::string time = Engine::DateTime::UtcNow().Format("yyyy-MM-dd HH:mm:ss");
    return Engine::ToJson(std::map<std::string, std::string>{{"DateTime_24HR", time}});
}

}  // namespace

// A public clock, which is none of the maker's.
Endpoints WorldTime() {
    static constexpr Endpoint kEndpoints[] = {
        {Engine::HttpMethod::Get, "/handlers/GetData.ashx", TellWorldTime},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
