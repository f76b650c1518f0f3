#include "Game/Core/GameServices.h"

#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Compliance/IComplianceService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/ChestService.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/INotification.h"
#include "Game/Core/OfferProvider.h"

namespace ZazaVediv::Plonko {

template <class Service>
static Service& Get() {
    return Framework::ServiceLocator::Instance().GetService<Service>();
}

Framework::IPersistencyService& GameServices::GetDB() { return Get<Framework::IPersistencyService>(); }
Framework::IUserService& GameServices::GetUser() { return Get<Framework::IUserService>(); }
Framework::IAnalyticsService& GameServices::GetAnalytics() { return Get<Framework::IAnalyticsService>(); }
Framework::IComplianceService& GameServices::GetComplianceService() { return Get<Framework::IComplianceService>(); }
IMusicAudio& GameServices::GetAudioService() { return Get<IMusicAudio>(); }
INotification& GameServices::GetNotifications() { return Get<INotification>(); }
IAdProvider& GameServices::GetAdManager() { return Get<IAdProvider>(); }
OfferProvider& GameServices::GetOffers() { return Get<OfferProvider>(); }
ChestService& GameServices::GetChestService() { return Get<ChestService>(); }

}  // namespace ZazaVediv::Plonko
