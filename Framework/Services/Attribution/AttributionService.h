#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/Attribution/IHBRLAttributionService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

// Counts the starts since the installation, and reports nothing after the sixteenth. Whoever played before starts were
// counted is left out.
class AttributionService : public AbstractService, public IAttributionService {
  public:
    void Awake() override;

    void SendEvent(AttributionEvent event) override;
    void SendRevenueEvent(Engine::Decimal price) override;

  private:
    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IHBRLAttributionService> _hbrlAttributionService{this};
    std::optional<int> _sessionValue;  // 0 in the first run
};

}  // namespace ZazaVediv::Framework
