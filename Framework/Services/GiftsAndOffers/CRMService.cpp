/*
 * Redeems codes and gifts at the maker's server and passes what comes back to the game's own
 * implementations. A public call with callbacks first goes through CanCall, then posts a request
 * that starts with Sender(), and a reply with something to give passes through GiveAnd, which
 * picks the callback. For gifts, the ids in _given outlast the single call: what was given before
 * is confirmed to the server instead of being given again.
 */
#include "Framework/Services/GiftsAndOffers/CRMService.h"

#include "Framework/Core/Context.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/SectionDef.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"
#include "Framework/Services/GiftsAndOffers/CRMStateListenerService.h"

namespace ZazaVediv::Framework {

using namespace CRMServiceConsts;

namespace {

constexpr SignedEndpoint<RedeemCodeResponse> kRedeemCode{kApi, "/redeem/code"};
constexpr SignedEndpoint<ClaimPromoCodeResponse> kClaimPromoCode{kApi, "/promo/claim"};
constexpr SignedEndpoint<RedeemGiftResponse> kRedeemGift{kApi, "/redeem/gift"};
constexpr SignedEndpoint<RedeemGiftResponse> kRedeemGiftValidation{kApi, "/redeem/gift/status"};
constexpr SignedEndpoint<GetUserAttributesResponse> kGetServerUserAttributes{kApi, "/user-attributes"};

// Runs each source at the moment of the request, so the values are current. Without configured
// sources the payload is empty.
CRMAttributes GatherPayload() {
    CRMAttributes payload;
    const auto sources = Context::GetInstance().Read<PayloadSources>(kContext, kPayload);
    for (const auto& [name, source] : sources.value_or(PayloadSources())) payload[name] = source();
    return payload;
}

bool Give(const RedeemedCodeData& code) {
    // value() relies on the constructor having demanded this entry of the configuration.
    const auto givers =
        Context::GetInstance().Read<RedeemCodeImplementations>(kContext, kRedeemCodeImplementations).value();
    const auto giver = givers.find(code.product);
    // An unknown product, an empty function and a giver that answers false all end the same way:
    // nothing was given, and the caller hears of an error.
    return giver != givers.end() && giver->second && giver->second(code);
}

bool Give(const std::vector<RedeemGiftData>& gifts) {
    const auto giver = Context::GetInstance().Read<RedeemGiftImplementation>(kContext, kRedeemGiftImplementation);
    // The list is given as a whole and gets one answer, so there is no way to report that only
    // some gifts arrived. A missing implementation counts as not given.
    return giver && *giver && (*giver)(gifts);
}

// Success only when the game has given what the reply brought.
auto GiveAnd(Engine::Callback<void()> onGiven, Engine::Callback<void()> onFail) {
    // The parameter is generic so that one wrapper serves both forms of Give, for a code and for a
    // list of gifts.
    return [onGiven = std::move(onGiven), onFail = std::move(onFail)](const auto& thing) {
        bool isGiven = false;
        try {
            isGiven = Give(thing);
        } catch (const std::exception& exception) {
            Logger::Of<CRMService>().Error("What was redeemed cannot be given.", exception);
        }
        // Called outside the try, so that an exception from onGiven is not mistaken for a failed
        // giving and does not lead to onFail as well.
        isGiven ? onGiven() : onFail();
    };
}

auto Ignoring(Engine::Callback<void()> errorCallback) {
    // Fits a callback without parameters to the error reply, whose contents are dropped.
    return [errorCallback = std::move(errorCallback)](const RestErrorResponse&) { errorCallback(); };
}

}  // namespace

CRMService::CRMService()
    : AbstractService(SectionDef::Of(kContext, {{kRedeemCodeImplementations, SectionDef::Is<RedeemCodeImplementations>,
                                                 true, "[Missing:{0}],"}})) {}

void CRMService::Start() { ServiceUtils::LoadDependency<CRMStateListenerService, CRMStateListenerService>(); }

// Built for each request, so that it carries the user id of that moment.
RestBaseRequest CRMService::Sender() const { return {_userService->GetUserId(), kApi.sdkVersion}; }

void CRMService::RedeemPromoCode(const std::string& codeToRedeem, Engine::Callback<void()> successCallback,
                                 Engine::Callback<void()> errorCallback) {
    // An empty code is treated like a missing success callback: the error callback runs at once
    // and nothing is posted.
    if (!CanCall("RedeemPromoCode", successCallback && !codeToRedeem.empty(), errorCallback)) return;
    // The success callback can be moved away because CanCall has already looked at it. The error
    // callback is copied, since the error reply needs it too.
    const auto give = GiveAnd(std::move(successCallback), errorCallback);
    kRedeemCode.Post(
        RedeemCodeRequest{Sender(), codeToRedeem}, [give](const RedeemCodeResponse& reply) { give(reply.code); },
        Ignoring(errorCallback));
}

void CRMService::ClaimPromoCode(const std::string& code, Engine::Callback<void()> successCallback,
                                Engine::Callback<void(int)> errorCallback, const std::string& sourceType) {
    // CanCall and GiveAnd want a callback without parameters, so a failure on this side is
    // reported as Unknown, 1060001. An error reply passes its own code on instead.
    const auto fail = [errorCallback] { errorCallback(Unknown); };
    // The lambda itself is never empty. Without this choice CanCall would take it for a callback
    // and not throw when the caller gave none.
    if (!CanCall("ClaimPromoCode", !!successCallback, errorCallback ? fail : Engine::Callback<void()>())) return;
    const auto give = GiveAnd(std::move(successCallback), fail);
    kClaimPromoCode.Post(
        ClaimPromoCodeRequest{Sender(), code, sourceType, GatherPayload()},
        [give](const ClaimPromoCodeResponse& reply) { give(std::vector{*reply.gift}); },
        [errorCallback](const RestErrorResponse& error) { errorCallback(error.errorCode); });
}

void CRMService::RedeemGift(Engine::Callback<void()> successCallback, Engine::Callback<void()> errorCallback,
                            const std::vector<std::string>& sourceTypes) {
    if (!CanCall("RedeemGift", !!successCallback, errorCallback)) return;
    const auto give = [this, successCallback, errorCallback](const RedeemGiftResponse& reply) {
        std::vector<RedeemGiftData> gifts;
        std::vector<std::string> arrived;
        // Splits the reply by what was given before. If it brings A and B and A is already noted,
        // A goes into arrived and is confirmed to the server, while only B is given.
        for (const RedeemGiftData& gift : *reply.gifts) {
            if (_given.WasGiven(*_persistencyService, gift.id)) arrived.push_back(gift.id);
            else gifts.push_back(gift);
        }
        // Covers earlier gifts only. Those given below are confirmed when they come again, or when
        // the game calls ValidateRedeemGift itself.
        if (!arrived.empty()) ValidateRedeemGift(arrived);
        const auto noteGiven = [this, gifts, successCallback] {
            // Runs only after the giver has answered true, so gifts that failed stay unmarked and
            // are tried again when they next come. The ids are noted before the success callback,
            // which thus finds them already marked.
            for (const RedeemGiftData& gift : gifts) _given.NoteGiven(*_persistencyService, gift.id);
            successCallback();
        };
        // Also runs with an empty list when nothing is new, and the giver's answer still decides
        // which callback is called.
        GiveAnd(noteGiven, errorCallback)(gifts);
    };
    kRedeemGift.Post(RedeemGiftRequest{Sender(), sourceTypes}, give, Ignoring(errorCallback));
}

void CRMService::ValidateRedeemGift(const std::vector<std::string>& ids) {
    // With no ids nothing is posted.
    if (ids.empty()) return Log().Error("There is no item to be validated!");
    kRedeemGiftValidation.Post(
        RedeemGiftValidationRequest{Sender(), ids},
        [this](const RedeemGiftResponse&) { Log().Info("Redeemed items are validated"); },
        [this](const RestErrorResponse&) { Log().Error("Redeemed items are not validated!"); });
}

void CRMService::GetServerUserAttributes(Engine::Callback<void(const CRMAttributes&)> successCallback,
                                         Engine::Callback<void()> errorCallback) {
    if (!CanCall("GetServerUserAttributes", !!successCallback, errorCallback)) return;
    kGetServerUserAttributes.Post(
        GetUserAttributesRequest{Sender(), GatherPayload()},
        [successCallback](const GetUserAttributesResponse& reply) { successCallback(reply.data); },
        [this, errorCallback](const RestErrorResponse& error) {
            // The reply is logged as raw text, so it passes through WithoutSecrets first.
            Log().Error("Could not get the data from server. Error response: {0}", WithoutSecrets(error.rawResponse));
            errorCallback();
        });
}

}  // namespace ZazaVediv::Framework
