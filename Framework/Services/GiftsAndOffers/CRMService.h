#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/GiftsAndOffers/CRMRecords.h"
#include "Framework/Services/Persistence/GivenOnce.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// Codes that players type in, gifts that wait for them, and what the maker's server knows of them. Giving is left to
// the implementations in the configuration (CRMServiceConsts.h); without those for codes the service does not boot.
//
// Gifts are claimed whenever the player comes back, from the sources that the game has registered and enabled with the
// CRMStateListenerService. Each is given once, however often it comes: that goes on until ValidateRedeemGift has told
// the server of it.
//
// Of two callbacks exactly one is called, once. A call without an error callback throws.
class CRMService : public AbstractService, public IService {
  public:
    CRMService();
    // Boots the CRMStateListenerService.
    void Start() override;

    void RedeemPromoCode(const std::string& codeToRedeem, Engine::Callback<void()> successCallback,
                         Engine::Callback<void()> errorCallback);
    // The error is one of CRMServiceConsts::ErrorCodes, or 10000 when there was no valid reply.
    void ClaimPromoCode(const std::string& code, Engine::Callback<void()> successCallback,
                        Engine::Callback<void(int code)> errorCallback, const std::string& sourceType);
    // Claims all that waits from these sources.
    void RedeemGift(Engine::Callback<void()> successCallback, Engine::Callback<void()> errorCallback,
                    const std::vector<std::string>& sourceTypes);
    // Tells the server that these gifts have arrived. Only the log hears how that went.
    void ValidateRedeemGift(const std::vector<std::string>& ids);

    void GetServerUserAttributes(Engine::Callback<void(const CRMAttributes&)> successCallback,
                                 Engine::Callback<void()> errorCallback);
    // Whether offers and assignments are asked for with those attributes.
    void SetUserAttributesEnabled(bool enabled) { _isServerAttributesEnabled = enabled; }
    bool IsUserAttributesEnabled() const { return _isServerAttributesEnabled; }

  private:
    RestBaseRequest Sender() const;

    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IPersistencyService> _persistencyService{this};
    const GivenOnce _given{"CRMServiceGivenGifts"};
    bool _isServerAttributesEnabled = false;
};

}  // namespace ZazaVediv::Framework
