#include "Engine/Core/Text.h"
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Services/GiftsAndOffers/OMXRecords.h"
#include "Framework/Services/PublicApi/QApiRecords.h"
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

// The rest is only for those who come with a token. Whose it is only the maker could tell.
void CheckToken(const Call& call, std::string_view kind) {
    const auto token = call.headers.find("Authorization");
    if (token != call.headers.end() && token->second.starts_with(kind)) return;
    throw Refusal(401, Refusal::InvalidRequest, "The maker's token is missing");
}

std::string TakeEvents(const Call& call) {
    CheckToken(call, "JWT.");
    const auto events = call.Read<Framework::QLogEventsRequestData>();
    return R"({"batches":)" + std::to_string(events.batches.size()) + "}";
}

std::string TakeAssociation(const Call& call) {
    CheckToken(call, "JWT.");
    return call.Read<Framework::QLogEncryptAssociateRequestPhoneNumberData>().value.empty() ? "false" : "true";
}

std::string TakeEmailAddress(const Call& call) {
    CheckToken(call, "JWT.");
    const auto channel = call.Read<Framework::QMessagingChannelEmailRequestData>();
    const auto qid = Engine::Text::ToInteger(call.path.substr(call.path.rfind('/') + 1));
    if (!qid) throw Refusal(400, Refusal::InvalidData, "Players have a number");
    Framework::QPutMessagingChannelEmailResponse reply;
    reply.data = {channel.email, channel.locale, *qid, {}, {}};
    return Engine::ToJson(reply);
}

// One experiment runs, and everybody has the same offer.
std::string TellAssignments(const Call& call) {
    CheckToken(call, "token ");
    Framework::OMXGetAssignmentsResponse reply;
    reply.data = {{"same-for-all", "a", Framework::CRMOffer{.id = "welcome", .name = "Welcome", .items = "10 gems"}}};
    return Engine::ToJson(reply);
}

}  // namespace

// The one place where the maker's other studios ask too: who and where a player is.
Endpoints PublicApi() {
    static constexpr Endpoint kEndpoints[] = {
        {Get, "/location/ip", Locate},
        {Post, "/qids/map", MapPlayerIds},
        {Post, "/track/events", TakeEvents},
        {Post, "/track/logEncryptAssociate", TakeAssociation},
        {Put, "/messaging/v1/app/*/channel/email/id/*", TakeEmailAddress},
        {Post, "/optimize/v3/assignments", TellAssignments},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
