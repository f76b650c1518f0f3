#pragma once

#include "Framework/Services/Privacy/TrackingListenerService.h"

namespace ZazaVediv::Framework {

// For the engine's own analytics. Our engine gathers nothing, so there is nothing to switch off.
class EngineComplianceListenerService : public TrackingListenerService {
  protected:
    void Apply() const override;
};

}  // namespace ZazaVediv::Framework
