#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using Texts = std::map<std::string, std::string>;

struct MapRequest {
    int fromNetwork = 0;
    std::vector<std::string> uids;

    FIELDS(MapRequest, fromNetwork, uids)
};

std::string Locate(const Call&) { return Engine::ToJson(Texts{{"countryCode", Country()}, {"ip", "127.0.0.1"}}); }

// The maker, who is network 18, knows players by a number. It follows from the other network's id, so that it stays.
std::string MapPlayerIds(const Call& call) {
    const auto request = call.Read<MapRequest>();
    std::map<std::string, Texts> ids;
    for (const std::string& id : request.uids) {
        const std::string digits = Framework::CryptoExtensions::ToMD5(id).substr(0, 12);
        ids[id] = {{std::to_string(request.fromNetwork), id}, {"18", std::to_string(std::stoull(digits, nullptr, 16))}};
    }
    return Engine::ToJson(ids);
}

}  // namespace

// The one place where the maker's other studios ask too: who and where a player is.
Endpoints PublicApi() {
    static constexpr Endpoint kEndpoints[] = {
        {Get, "/location/ip", Locate},
        {Post, "/qids/map", MapPlayerIds},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
