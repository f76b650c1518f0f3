#pragma once

#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Advertising/AdSlotRepository.h"

namespace ZazaVediv::Framework {

// The game's own slots and those for tests. Only one of the two sets is in use.
class AdSlotManager {
  public:
    explicit AdSlotManager(const AdsContext& context) : live(context.adSlots), test(context.testAdSlots) {}

    AdSlotRepository live, test;
    AdSlotRepository& InUse() { return _isTestMode ? test : live; }
    void SetTestMode(bool isTestMode) {
        _isTestMode = isTestMode;
        Logger::Of<AdSlotManager>().Debug("Test Mode is now {0} for AdvertisingService.",
                                          isTestMode ? "ENABLED" : "DISABLED");
    }

  private:
    bool _isTestMode = false;
};

}  // namespace ZazaVediv::Framework
