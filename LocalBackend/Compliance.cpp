#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using Framework::RestUtils;
using Framework::Servers;

// The player's record at the server, as far as there is one: who reported last.
struct UserData {
    std::string appId;
    std::string appVersion;
    std::string language;
    std::string platform;
    std::string sdkVersion;
    std::string userId;

    FIELDS(UserData, appId, appVersion, language, platform, sdkVersion, userId)
};
struct UserDataReply {
    int64_t responseTimestamp = 0;
    std::optional<std::string> header;
    std::string status = "ok";
    UserData userdata;

    FIELDS(UserDataReply, responseTimestamp, header, status, userdata)
};

// Requests and replies are proved alike.
std::optional<std::string> Prove(const UserData& user, int64_t timestamp) {
    return RestUtils::CreateHeaderHash(Servers::Get().compliance.secret,
                                       {user.appId, user.appVersion, user.language, user.platform,
                                        std::to_string(timestamp), user.sdkVersion, user.userId});
}

UserData ReadProved(const Call& call) {
    const auto sender = call.ReadSender();
    auto user = call.Read<UserData>();
    if (sender.header != Prove(user, sender.requestTimestamp)) {
        throw Refusal(401, Refusal::InvalidRequest, "The header does not prove the request");
    }
    return user;
}

std::string TakeReport(const Call& call) {
    UserDataReply reply{.responseTimestamp = Now(), .userdata = ReadProved(call)};
    reply.header = Prove(reply.userdata, reply.responseTimestamp);
    return Engine::ToJson(reply);
}

// The terms have not changed since the first player accepted them, which is told by an empty version.
std::string TellLegalVersion(const Call& call) {
    ReadProved(call);
    const std::string version;
    const auto header = RestUtils::CreateHeaderHash(Servers::Get().compliance.secret, {version});
    return Engine::ToJson(
        std::map<std::string, std::string>{{"status", "ok"}, {"version", version}, {"header", header.value_or("")}});
}

}  // namespace

// What players agreed to and what they want to know or have deleted.
Endpoints Compliance() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/accept", TakeReport},
        {Post, "/consent/accept", TakeReport},
        {Post, "/consent/deny", TakeReport},
        {Post, "/ccpa/accept", TakeReport},
        {Post, "/ccpa/deny", TakeReport},
        {Post, "/ccpa/adjust/delete", TakeReport},
        {Post, "/personal-data/show", TakeReport},
        {Post, "/personal-data/verify-email", TakeReport},
        {Post, "/personal-data/delete", TakeReport},
        {Post, "/get-user-data", TakeReport},
        {Post, "/age-gate-data", TakeReport},
        {Post, "/legal/amended", TellLegalVersion},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
