#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Records/Fields.h"

namespace Tarvo::Ads {

// What the SDK says that a view has earned.
struct Reward {
    std::string type, value, validity, validitySignature;
    FIELDS(Reward, type, value, validity, validitySignature)
};

// The claim to a reward for one view. It is checked by the SDK's servers, beside the reward that the game pays at once.
class Credit {
  public:
    std::string impressionId;
    std::string providerPayload, providerPayloadSignature;
    std::string rewardClaim, rewardClaimSignature;
    std::string slotName, surfaceName;
    FIELDS(Credit, impressionId, providerPayload, providerPayloadSignature, rewardClaim, rewardClaimSignature, slotName,
           surfaceName)

    using Success = Engine::Callback<void(const Reward* reward)>;  // nullptr: valid, but worth nothing
    using Failure = Engine::Callback<void(const std::string& errorCode, const std::string& errorMessage)>;
    // The newest claim for an impression takes the place of an older one. Each callback is called once at most.
    void Validate(Success success, Failure failure) const;
    // The SDK need not tell of this claim again.
    void NotifyGranted() const;

    static Engine::Event<const Credit&> CreditAvailable;

    // The three messages of the SDK, as JSON. What cannot be read is logged and dropped.
    static void OnCreditAvailable(const std::string& text);
    static void OnValidationSuccess(const std::string& text);
    static void OnValidationFailure(const std::string& text);
};

}  // namespace Tarvo::Ads
