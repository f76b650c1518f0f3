/*
 * Makes the services of one boot tier from a constant table, whose rows pair a tier number with a
 * factory function. FrameworkServices walks the table and runs the factories of the tier asked
 * for; each constructs its service, hands it the configuration fields named in the row, and adds
 * it to the batch under its interface. Nothing is kept between calls, so asking twice for a tier
 * makes its services twice.
 */
#include "Framework/Start/FrameworkServices.h"

#include "Framework/Services/ABTest/ABTestService.h"
#include "Framework/Services/Analytics/AnalyticsService.h"
#include "Framework/Services/Attribution/HBRLAttributionService.h"
#include "Framework/Services/Compliance/ComplianceService.h"
#include "Framework/Services/Instruments/InstrumentsService.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/PlayerId/QidService.h"
#include "Framework/Services/Privacy/EngineComplianceListenerService.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceService.h"
#include "Framework/Services/PublicApi/QApiService.h"
#include "Framework/Services/TaskScheduler/TaskSchedulerService.h"
#include "Framework/Services/TokenProxy/QX7ProxyService.h"
#include "Framework/Services/User/UserService.h"
#include "Framework/Start/KGAppConfig.h"
#include "Framework/Start/ServerChange.h"

namespace ZazaVediv::Framework {
namespace {

// Makes a service from the named fields of the configuration.
template <class Interface, class Service = Interface, auto... Fields>
void Make(ServiceBatch& batch, const KGAppConfig& config) {
    // The pack becomes one constructor argument for each member pointer: the ServerChange row
    // calls make_shared<ServerChange>(config.onABTestsForgottenCallback), and a row without fields
    // passes no arguments.
    batch.Add<Interface>(std::make_shared<Service>((config.*Fields)...));
}

struct ServiceRow {
    int tier;
    void (*make)(ServiceBatch& batch, const KGAppConfig& config);
};

// The order matters: a service may use those above it, and boots what it depends on first.
constexpr ServiceRow kServices[] = {
    {1, Make<IPersistencyService, PersistencyService>},
    {1, Make<ServerChange, ServerChange, &KGAppConfig::onABTestsForgottenCallback>},
    {1, Make<IUserService, UserService>},
    {1, Make<IHBRLCoreComplianceService, HBRLCoreComplianceService>},

    {2, Make<IAnalyticsService, AnalyticsService>},
    {2, Make<EngineComplianceListenerService>},

    {3, Make<IHBRLAttributionService, HBRLAttributionService>},
    {3, Make<IQApiService, QApiService>},
    {3, Make<IQidService, QidService>},
    {3, Make<IQX7ProxyService, QX7ProxyService>},
    {3, Make<IInstrumentsService, InstrumentsService>},
    {3, Make<IComplianceService, ComplianceService, &KGAppConfig::onDeleteDataFromDeviceCallback>},
    {3, Make<ITaskSchedulerService, TaskSchedulerService>},

    {4, Make<IABTestService, ABTestService>},
};

}  // namespace

// Factories run in table order, so the batch is filled in the order that the table prescribes. A
// tier without rows, such as 5, gives an empty batch.
ServiceBatch FrameworkServices(int tier, const KGAppConfig& config) {
    ServiceBatch batch;
    for (const ServiceRow& row : kServices) {
        if (row.tier == tier) row.make(batch, config);
    }
    return batch;
}

}  // namespace ZazaVediv::Framework
