#pragma once

namespace ZazaVediv::Framework {
class IAdvertisingService;
class IAnalyticsService;
class IAttributionService;
class IComplianceService;
class IPurchaseHandlerService;
class IStore;
class IUserService;
class ServerTime;
namespace Services::Persistence {
class IPersistencyService;
}
}  // namespace ZazaVediv::Framework

namespace ZazaVediv::Plonko {

class IAdProvider;
class IMusicAudio;
class INotification;
class IReviewRequestService;

// Gives the services to the game, each by its interface. One that is not there throws. The game's own services that
// have no interface are found by their own Instance().
class GameServices {
  public:
    static Framework::Services::Persistence::IPersistencyService& GetDB();
    static Framework::IUserService& GetUser();
    static Framework::IAnalyticsService& GetAnalytics();
    static Framework::IComplianceService& GetComplianceService();
    static Framework::IAttributionService& GetAttributionService();
    static Framework::ServerTime& GetServerTime();
    static IMusicAudio& GetAudioService();
    static INotification& GetNotifications();
    static Framework::IPurchaseHandlerService& GetPurchaseHandlerService();
    static Framework::IStore& GetStore();
    static Framework::IAdvertisingService& GetAds();
    static IAdProvider& GetAdManager();
    static IReviewRequestService& GetReviewRequestService();
};

}  // namespace ZazaVediv::Plonko
