#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IComplianceService.h"

namespace ZazaVediv::Framework {

// Tells the social network when a player in California does not want his data sold, and when he no longer minds.
class FacebookCoreCCPAListenerService : public AbstractService, public IService {
  public:
    void Start() override;
    void Destroy() override { _listening.Leave(); }

    // To be called after a login. Only the first one counts.
    void RunPostFacebookInit();

  private:
    void SetFacebookCCPAConsentStatus();
    bool IsCCPAApplies();
    void FacebookSetLDU(ConsentStatus consent);

    ServiceDependency<IComplianceService> _complianceService{this};
    ServiceDependency<IPersistencyService> _persistencyService{this};
    Engine::Connection _listening;
};

}  // namespace ZazaVediv::Framework
