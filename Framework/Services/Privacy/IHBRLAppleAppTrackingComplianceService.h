#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/Privacy/AppTrackingAuthorizationStatus.h"

namespace ZazaVediv::Framework {

// Asks the player whether they may be tracked, where the platform wants that. Everywhere else, and when it is disabled,
// the status stays "not determined". Ask nothing before it is initialised.
class IHBRLAppleAppTrackingComplianceService : public IService {
  public:
    Engine::Event<> OnInitialized;

    virtual bool IsInitialized() const = 0;
    virtual bool IsEnabled() const = 0;
    virtual bool IsSupported() const = 0;
    virtual AppTrackingAuthorizationStatus TrackingAuthorizationStatus() const = 0;
    virtual void RequestTrackingAuthorization(
        Engine::Callback<void(AppTrackingAuthorizationStatus)> responseCallback) = 0;
    virtual void OpenTrackingPreferences() = 0;
};

}  // namespace ZazaVediv::Framework
