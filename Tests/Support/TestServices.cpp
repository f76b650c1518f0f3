/*
 * Empties the global service locator and fills it again, one service at a time, with references
 * kept to those that tests look into.
 */
#include "Tests/Support/TestServices.h"

#include "Framework/Core/ServiceBatch.h"
#include "Framework/Core/ServiceLocator.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Services/ReviewRequestService.h"

using namespace ZazaVediv;
using namespace ZazaVediv::Framework;

void AnalyticsLog::TrackEvent(const std::string& eventName, const EventData& eventData) {
    std::string line = eventName;
    // A missing value is written out, as in "ui type=play screen=null".
    for (const auto& [name, value] : eventData) line += " " + name + "=" + value.value_or("null");
    events.push_back(std::move(line));
}

template <class Interface, class Service>
static Service& Boot(std::shared_ptr<Service> service) {
    // Registered under the interface but returned as its own class, so tests reach members that
    // the interface lacks.
    ServiceLocator::Instance().LoadServices(ServiceBatch().Add<Interface>(service));
    return *service;
}

// The comma in the initializer of db empties the locator before the first service is booted.
TestServices::TestServices()
    : db((ServiceLocator::Instance().Destroy(), Boot<IPersistencyService>(std::make_shared<PersistencyService>()))),
      analytics(Boot<IAnalyticsService>(std::make_shared<AnalyticsLog>())),
      audio(Boot<Plonko::IMusicAudio>(std::make_shared<AudioLog>())),
      ads(Boot<Plonko::IAdProvider>(std::make_shared<AdsOnDemand>())),
      purchases(Boot<IPurchaseHandlerService>(std::make_shared<OnePurchase>())) {
    // These are game classes themselves; tests get no reference to them from here.
    Boot<Plonko::OfferProvider>(std::make_shared<Plonko::OfferProvider>());
    Boot<Plonko::ChestService>(std::make_shared<Plonko::ChestService>());
    Boot<Plonko::IReviewRequestService>(std::make_shared<Plonko::ReviewRequestService>());
}
