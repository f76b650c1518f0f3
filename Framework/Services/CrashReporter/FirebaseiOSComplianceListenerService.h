#pragma once

#include "Framework/Core/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Core/ServiceDependency.h"

namespace ZazaVediv::Framework {

// Holds the vendor's kit to what the player answered about tracking, where the platform asks.
class FirebaseiOSComplianceListenerService : public AbstractService, public IService {
  public:
    void Awake() override;
    void Start() override { Apply(); }

  private:
    void Apply() const;

    ServiceDependency<IHBRLCoreComplianceService> _coreComplianceService{this};
};

}  // namespace ZazaVediv::Framework
