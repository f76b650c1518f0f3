#pragma once

#include "Engine/Core/Decimal.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// What can be told about a player who came through an advertisement: that the program was started, and purchases by
// their price in dollars.
enum class AttributionEvent { SessionCount, RevenueLte199, RevenueLte399, RevenueGt399 };

class IAttributionService : public IService {
  public:
    virtual void SendEvent(AttributionEvent event) = 0;
    virtual void SendRevenueEvent(Engine::Decimal price) = 0;
};

}  // namespace ZazaVediv::Framework
