#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

enum class ConsentStatus { NoResponse, Accept, Deny };

struct ComplianceEventArgs {
    ConsentStatus consentStatus = ConsentStatus::NoResponse;
    std::string sdkVersion = "4.10.0";
};

// Called when the player had their data deleted on the server; what the device holds of it has to go too.
using DeleteDataFromDevice = std::function<void()>;

// Asks the player for every consent that the law wants, before the game begins, and knows the answers.
class IComplianceService : public IService {
  public:
    // The player has answered all that had to be asked at this start.
    Engine::Event<const ComplianceEventArgs&> OnBootChecksCompleted;
    Engine::Event<> OnAgeGateVerified;

    virtual bool IsAgeGateVerified() const = 0;
    virtual void ShowPrivacyPolicySettings() = 0;
    // Tells of a change of the terms, while there is one to tell of.
    virtual void ShowPolicyChangeNotificationPopup() = 0;
    // The game's time scale once the dialogs have closed.
    virtual void OverrideRollbackTimeScaleValue(float rollbackValue) = 0;
};

}  // namespace ZazaVediv::Framework
