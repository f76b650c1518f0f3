/*
 * Answers requests about codes, gifts and players without stored state: a reply follows from the
 * request, the clock and the device. Each handler first calls ReadSender, which throws when a
 * common field is empty, then reads its own fields, if it has any, from the same body. It fills a
 * reply record and hands it to Sign as the last step.
 */
#include "Engine/Core/Text.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Services/GiftsAndOffers/CRMRecords.h"
#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;
using namespace Framework;

// Must come last, as the hash covers what SignedFields() gives at that moment; a field changed
// later would no longer fit it. Where no hash comes back, the header is empty.
template <class Reply>
std::string Sign(Reply reply) {
    reply.status = "ok";
    reply.responseTimestamp = Now();
    reply.header = RestUtils::CreateHeaderHash(Servers::Get().crm.secret, reply.SignedFields()).value_or("");
    return Engine::ToJson(reply);
}

// There is no list of codes: each says itself what it brings, "gems-5".
RedeemedCodeData Redeem(const std::string& code) {
    // "gems-5" splits into "gems" and "5" and gives 5 of the product gems. "gems", "a-b-5",
    // "gems-0" and "gems-101" are refused with 404.
    const std::vector<std::string> parts = Engine::Text::Split(code, '-');
    const auto amount = parts.size() == 2 ? Engine::Text::ToInteger(parts[1]) : std::nullopt;
    if (!amount || *amount < 1 || *amount > 100) throw Refusal(404, Refusal::PromoNotExist, "There is no code " + code);
    return {code, static_cast<int>(*amount), parts[0]};
}

std::string RedeemCode(const Call& call) {
    const RestBaseRequest sender = call.ReadSender();
    RedeemCodeResponse reply;
    reply.code = Redeem(call.Read<RedeemCodeRequest>().value);
    reply.code.appId = sender.appId;
    reply.code.platform = sender.platform;
    return Sign(reply);
}

std::string ClaimPromoCode(const Call& call) {
    // Called only for its refusal; the fields it returns are not used.
    call.ReadSender();
    const auto request = call.Read<ClaimPromoCodeRequest>();
    const RedeemedCodeData code = Redeem(request.code);
    ClaimPromoCodeResponse reply;
    reply.gift = {.id = code.value, .amount = code.amount, .product = code.product, .status = "REDEEMED"};
    reply.gift->sourceType = request.sourceType;
    reply.isPayloadSignature = true;
    return Sign(reply);
}

// Nobody sends gifts here.
std::string ClaimGifts(const Call& call) {
    call.ReadSender();
    RedeemGiftResponse reply;
    reply.gifts.emplace();
    return Sign(reply);
}

std::string TellAttributes(const Call& call) {
    call.ReadSender();
    GetUserAttributesResponse reply;
    // The value is JSON inside JSON: US is stored as "US", quotes included.
    reply.data["country"] = {Engine::ToJson(Country())};
    return Sign(reply);
}

std::string TellSegments(const Call& call) {
    call.ReadSender();
    FetchUserSegmentsResponse reply;
    reply.userSegments = {"everybody"};
    return Sign(reply);
}

}  // namespace

// Codes, gifts, and what is known of a player.
Endpoints Crm() {
    // Static, because the returned span only points at the array and is used after the return.
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/redeem/code", RedeemCode},         {Post, "/promo/claim", ClaimPromoCode},
        {Post, "/redeem/gift", ClaimGifts},         {Post, "/redeem/gift/status", ClaimGifts},
        {Post, "/user-attributes", TellAttributes}, {Post, "/user-segmentation/segments", TellSegments},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
