/*
 * Hands out signed tokens and accepts them again without storing any. A client first asks for a
 * token, then sends it as a bearer header with the transfer requests. Those build the tokens that
 * would be valid now and compare, so issuing and checking both rest on TokenFor.
 */
#include "Framework/Core/Cryptography/CryptoExtensions.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Core/StringExtensions.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;

constexpr int64_t kDay = 86400;

std::string Secret() { return Framework::Servers::Get().accountTransfer.secret; }

// What a token says.
struct Claims {
    std::string sub;  // whose it is
    int64_t exp = 0;  // seconds since 1970

    FIELDS(Claims, sub, exp)
};
struct TokenReply {
    int64_t responseTimestamp = Now();
    std::string status = "ok";
    std::string token;

    FIELDS(TokenReply, responseTimestamp, status, token)
};
struct TransfersReply {
    int64_t responseTimestamp = Now();
    // Members are initialised in the order of declaration, so responseTimestamp has to stay above:
    // the hash is made from the very time that the reply carries.
    std::optional<std::string> header =
        Framework::RestUtils::CreateHeaderHash(Secret(), {std::to_string(responseTimestamp)});
    std::string status = "ok";
    std::vector<std::string> transfers;

    FIELDS(TransfersReply, responseTimestamp, header, status, transfers)
};

// Good until that day begins. It follows from player and day, so that nothing has to be remembered.
std::string TokenFor(const std::string& userId, int64_t day) {
    using Framework::StringExtensions;
    const auto part = [](const std::string& text) {
        return StringExtensions::Base64ToUrl(StringExtensions::ToBase64(text));
    };
    // Header and claims as in a JSON Web Token, joined by a dot. The signature covers exactly this
    // text, and since tokens are compared whole, any change to it makes those already issued
    // invalid.
    const std::string text =
        part(R"({"alg":"HS1","typ":"JWT"})") + "." + part(Engine::ToJson(Claims{userId, day * kDay}));
    return text + "." + StringExtensions::Base64ToUrl(Framework::CryptoExtensions::ToHMACSHA1(text, Secret()));
}

std::string GiveToken(const Call& call) {
    // Whole days, so a token lasts between 24 and 48 hours: one issued at any time on day 100
    // expires when day 102 begins.
    return Engine::ToJson(TokenReply{.token = TokenFor(call.ReadSender().userId, Now() / kDay + 2)});
}

// Here no account ever changes its maker.
std::string TellTransfers(const Call& call) {
    const std::string userId = call.ReadSender().userId;
    const auto token = call.headers.find("Authorization");
    // A token from day 100 is made for day 102. On day 100 it matches with 2, on day 101 with 1,
    // and on day 102 with neither, which is how it expires.
    for (const int days : {1, 2}) {
        const std::string expected = "Bearer " + TokenFor(userId, Now() / kDay + days);
        if (token != call.headers.end() && token->second == expected) return Engine::ToJson(TransfersReply());
    }
    throw Refusal(401, Refusal::InvalidRequest, "The token is missing, wrong or too old");
}

}  // namespace

// Takes players' accounts along when a game changes its maker.
Endpoints AccountTransfer() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/authenticate", GiveToken},
        {Post, "/get-transfers-for-user", TellTransfers},
        {Post, "/complete-for-user", TellTransfers},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
