#pragma once

#include "Framework/Core/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Core/ServiceDependency.h"

namespace ZazaVediv::Framework {

// Holds the engine's own analytics to what the player answered about tracking. Our engine gathers nothing, so there is
// nothing to switch off.
class EngineComplianceListenerService : public AbstractService, public IService {
  public:
    void Awake() override;
    void Start() override { Apply(); }

  private:
    void Apply() const;

    ServiceDependency<IHBRLCoreComplianceService> _coreComplianceService{this};
};

}  // namespace ZazaVediv::Framework
