#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using Texts = std::map<std::string, std::string>;

struct Payload {
    std::string appId;
    std::string qid;

    FIELDS(Payload, appId, qid)
};
struct PayloadRequest {
    Payload payload;

    FIELDS(PayloadRequest, payload)
};

struct Guest {
    std::string huid;

    FIELDS(Guest, huid)
};
struct GuestRequest {
    Guest user_data;

    FIELDS(GuestRequest, user_data)
};

// A token follows from the player's id, so that one that the game kept still holds after a restart.
std::string TokenFor(const std::string& purpose, const std::string& userId) {
    return Framework::CryptoExtensions::ToMD5(purpose + " " + userId);
}

std::string GiveStudioToken(const Call& call) {
    return Engine::ToJson(Texts{{"status", "ok"}, {"authToken", TokenFor("studio", call.ReadSender().userId)}});
}

// Everything else is only for those who have the studio's token.
void CheckToken(const Call& call, const std::string& userId) {
    const auto token = call.headers.find("Authorization");
    if (token == call.headers.end() || token->second != "Bearer " + TokenFor("studio", userId)) {
        throw Refusal(401, Refusal::InvalidRequest, "The studio's token is missing or wrong");
    }
}
std::string CheckedUserId(const Call& call) {
    const std::string userId = call.ReadSender().userId;
    CheckToken(call, userId);
    return userId;
}

std::string GiveMakerToken(const Call& call) {
    const std::string userId = CheckedUserId(call);
    if (call.Read<PayloadRequest>().payload.appId.empty()) {
        throw Refusal(400, Refusal::InvalidData, "payload.appId is needed");
    }
    return Engine::ToJson(Texts{{"status", "ok"}, {"integrationAuthToken", "JWT." + TokenFor("maker", userId)}});
}

// Whether the law lets this player buy. Here everybody may.
std::string ScreenPurchases(const Call& call) {
    CheckedUserId(call);
    if (call.Read<PayloadRequest>().payload.qid.empty()) {
        throw Refusal(400, Refusal::InvalidData, "payload.qid is needed");
    }
    return R"({"status":"ok","screenResult":"allowed","blockedFeatures":[]})";
}

// Who is about to come to the web store.
std::string TakeGuest(const Call& call) {
    CheckToken(call, call.Read<GuestRequest>().user_data.huid);
    return R"({"status":"ok"})";
}

}  // namespace

// The studio's own server, which also fetches tokens for the maker's.
Endpoints TokenProxy() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/get-auth-token", GiveStudioToken},
        {Post, "/get-integration-auth-token", GiveMakerToken},
        {Post, "/iap/screen", ScreenPurchases},
        {Post, "/users", TakeGuest},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
