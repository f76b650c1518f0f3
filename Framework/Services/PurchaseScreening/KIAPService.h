/*
 * Declares purchase screening with a fallback: Read turns a server answer into ScreenData, Keep
 * stores it, and Kept finds it again when a later request fails. That stored record is what one
 * screening leaves behind for the next.
 */
#pragma once

#include <optional>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/PurchaseScreening/IKIAPService.h"
#include "Framework/Services/TokenProxy/IQX7ProxyService.h"

namespace ZazaVediv::Framework {

// Keeps the last answer, which stands in when the servers give none.
class KIAPService : public AbstractService, public IKIAPService {
  public:
    // Keep, Kept and the flush must use the same key; under a new one, answers already stored
    // would no longer be found.
    static constexpr const char* kPersistencyKeyScreenData = "IAPServiceScreenData";

    void Screen(Engine::Callback<void(const ScreenData&)> onComplete, Engine::Callback<void()> onFail) override;
    void FlushPersistentData() override;

  private:
    ScreenData Read(const KPostIAPScreenResponse& response) const;
    void Keep(const ScreenData& data);
    std::optional<ScreenData> Kept() const;

    ServiceDependency<IAnalyticsService> _analyticsService{this};
    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IQX7ProxyService> _proxyService{this};
};

}  // namespace ZazaVediv::Framework
