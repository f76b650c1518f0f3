/*
 * Forwards each getter to the ServiceLocator, with the interface as the only key. Nothing is kept
 * here, so every call looks the service up again. The full interfaces are included only in this
 * place; the header merely declares them, so a caller that uses a service must include its
 * interface too.
 */
#include "Game/Core/GameServices.h"

#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Advertising/IAdvertisingService.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Framework/Services/ServerTime/ServerTime.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/INotification.h"
#include "Game/Core/IReviewRequestService.h"

namespace ZazaVediv::Plonko {

using namespace Framework;

// Service appears in no parameter and cannot be deduced, so each getter has to name its type.
template <class Service>
static Service& Get() {
    return ServiceLocator::Instance().GetService<Service>();
}

IPersistencyService& GameServices::GetDB() { return Get<IPersistencyService>(); }
IUserService& GameServices::GetUser() { return Get<IUserService>(); }
IAnalyticsService& GameServices::GetAnalytics() { return Get<IAnalyticsService>(); }
IComplianceService& GameServices::GetComplianceService() { return Get<IComplianceService>(); }
IAttributionService& GameServices::GetAttributionService() { return Get<IAttributionService>(); }
ServerTime& GameServices::GetServerTime() { return Get<ServerTime>(); }
// Asks for IMusicAudio and not for its base IAudio, so that callers reach effects and music
// through one service.
IMusicAudio& GameServices::GetAudioService() { return Get<IMusicAudio>(); }
INotification& GameServices::GetNotifications() { return Get<INotification>(); }
IPurchaseHandlerService& GameServices::GetPurchaseHandlerService() { return Get<IPurchaseHandlerService>(); }
IStore& GameServices::GetStore() { return Get<IStore>(); }
IAdvertisingService& GameServices::GetAds() { return Get<IAdvertisingService>(); }
// The game's own door to advertising, while GetAds gives the Framework's service.
IAdProvider& GameServices::GetAdManager() { return Get<IAdProvider>(); }
IReviewRequestService& GameServices::GetReviewRequestService() { return Get<IReviewRequestService>(); }

}  // namespace ZazaVediv::Plonko
