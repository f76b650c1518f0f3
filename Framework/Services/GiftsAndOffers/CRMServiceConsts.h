#pragma once

#include "Engine/Core/Callback.h"
#include "Framework/Core/Network/SignedRest/SignedEndpoint.h"

// What all services of the gifts' server have in common.
namespace ZazaVediv::Framework::CRMServiceConsts {

inline constexpr SignedApi kApi{&Servers::crm, "CRM-API", "4.6.0", 15};

// The section of the configuration in which the game says what it can give, and its keys.
inline constexpr const char* kContext = "ctx/crmservice";
inline constexpr const char* kRedeemCodeImplementations = "redeemcodeimpl";  // RedeemCodeImplementations
inline constexpr const char* kRedeemGiftImplementation = "redeemgiftimpl";   // RedeemGiftImplementation
inline constexpr const char* kTarvoAppId = "tarvoappid";                     // std::string
inline constexpr const char* kPayload = "payload";                           // PayloadSources

// Where gifts come from.
namespace SourceType {
inline constexpr const char* CSRedeem = "CS_REDEEM";
inline constexpr const char* CSVIP = "CS_VIP";
inline constexpr const char* MRPromo = "MR_PROMO";
inline constexpr const char* WebStore = "WEB_STORE";
inline constexpr const char* OfferWall = "OFFER_WALL";
}  // namespace SourceType

// Why a code brings nothing. All but the first come from the server.
enum ErrorCodes {
    Unknown = 1060001,
    PromoNotExist = 1060211,
    PromoMaxed,
    PromoNotPublished,
    PromoNotStarted,
    PromoExpired,
    AlreadyClaimed,
    WrongApp,
    ClientInCooldown
};

// Whether an operation has all that it needs. If not, its error callback hears of it now; without one this throws.
bool CanCall(const std::string& operation, bool isComplete, const Engine::Callback<void()>& errorCallback,
             const std::string& service = "CRMService");

}  // namespace ZazaVediv::Framework::CRMServiceConsts
