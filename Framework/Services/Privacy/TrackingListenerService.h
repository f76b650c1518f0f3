#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"

namespace ZazaVediv::Framework {

// Tells a library what the player answered about tracking, at the start and whenever the answer changes.
class TrackingListenerService : public AbstractService, public IService {
  public:
    void Awake() override {
        _coreComplianceService->OnAppleAppTrackingTransparencyConsentChanged
            .Subscribe(this, [this](AppTrackingAuthorizationStatus) { Apply(); })
            .Keep();
    }
    void Start() override { Apply(); }

  protected:
    virtual void Apply() const = 0;

    ServiceDependency<IHBRLCoreComplianceService> _coreComplianceService{this};
};

}  // namespace ZazaVediv::Framework
