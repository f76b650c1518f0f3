#pragma once

#include "Framework/Core/ServiceBatch.h"

namespace ZazaVediv::Framework {

struct KGAppConfig;

// The framework's own services, newly made. They boot in four tiers, 1 to 4, each waiting for something of the one
// before.
ServiceBatch FrameworkServices(int tier, const KGAppConfig& config);

}  // namespace ZazaVediv::Framework
