#pragma once

#include "Framework/Core/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Core/ServiceDependency.h"

namespace ZazaVediv::Framework {

// Holds somebody to what the player answered about tracking, from the start and whenever the answer changes.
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
