#pragma once

#include "Framework/Services/Privacy/TrackingListenerService.h"

namespace ZazaVediv::Framework {

// For the kit of the vendor of crash reports.
class FirebaseiOSComplianceListenerService : public TrackingListenerService {
  protected:
    void Apply() const override;
};

}  // namespace ZazaVediv::Framework
