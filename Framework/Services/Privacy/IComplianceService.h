#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

class IPolicyChangeNotificationViewController;

// Stored as a number.
enum class ConsentStatus { NoResponse, Accept, Deny };

// The last one tells of the privacy policy too, in a dialog for testers.
enum class PolicyChange { TermsOfService, PrivacyPolicy, Test };

struct ComplianceEventArgs {
    ConsentStatus consentStatus = ConsentStatus::NoResponse;
    std::string sdkVersion = "4.10.0";
};

// Called when the player had their data deleted on the server; what the device holds of it has to go too. Gives the
// folder in which something could not be deleted, if there is one.
using DeleteDataFromDevice = std::function<std::string()>;

// Asks the player for every consent that the law of his country wants, before the game begins, and knows the answers.
// "GDPR" is the use of his data for advertisements in Europe, "CCPA" its sale in California.
class IComplianceService : public IService {
  public:
    // The player has answered all that had to be asked at this start.
    Engine::Event<const ComplianceEventArgs&> OnBootChecksCompleted;
    Engine::Event<const ComplianceEventArgs&> OnCCPAConsentChanged;
    Engine::Event<const ComplianceEventArgs&> OnGDPRConsentChanged;
    // He is old enough, or nobody asks. Raised at most once in a run, perhaps before anybody can listen.
    Engine::Event<> OnAgeGateVerified;

    virtual void ShowPrivacyPolicySettings() = 0;
    // Tells of a change of that text, while there is one to tell of.
    virtual void ShowPolicyChangeNotificationPopup(PolicyChange change) = 0;
    // The same in a way of the game's own; without one, the change of the terms of service.
    virtual void ShowPolicyChangeNotificationPopup(std::shared_ptr<IPolicyChangeNotificationViewController> own) = 0;
    virtual bool CanShowPolicyChangeNotificationPopup(PolicyChange change) const = 0;
    // The game's time scale once the dialogs have closed.
    virtual void OverrideRollbackTimeScaleValue(float rollbackValue) = 0;

    virtual ConsentStatus GetCCPAConsentStatus() const = 0;
    virtual ConsentStatus GetGDPRConsentStatus() const = 0;
    virtual bool IsGDPRApplies() const = 0;
    virtual bool IsAgeGateApplies() const = 0;
    virtual bool IsAgeGateVerified() const = 0;
    // Whether he gave an age at which he may not play.
    virtual bool IsSubjectToHardAgeGate() const = 0;

    bool IsCCPADenied() const { return GetCCPAConsentStatus() == ConsentStatus::Deny; }
    bool IsAnyComplianceApplies() const { return IsGDPRApplies() || IsCCPADenied(); }
    // The answer that holds for all use of the player's data: a refusal of either kind goes first.
    ConsentStatus GetCurrentComplianceConsentStatus() const {
        if (IsCCPADenied()) return ConsentStatus::Deny;
        return IsGDPRApplies() ? GetGDPRConsentStatus() : ConsentStatus::NoResponse;
    }

    // Keeps the id by which the maker knows the player, and reports his consent once more under it. Only the first id
    // counts. Exactly one answer comes, perhaps inside the call.
    virtual void SetQidAndSyncConsentIfNecessary(const std::string& qid,
                                                 Engine::Callback<void(bool succeeded)> onComplete) = 0;
};

}  // namespace ZazaVediv::Framework
