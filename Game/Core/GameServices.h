#pragma once

namespace ZazaVediv::Framework {
class IAnalyticsService;
class IComplianceService;
class IUserService;
namespace Services::Persistence {
class IPersistencyService;
}
}  // namespace ZazaVediv::Framework

namespace ZazaVediv::Plonko {

class ChestService;
class IAdProvider;
class IMusicAudio;
class INotification;
class OfferProvider;

// The services as the game asks for them. A service that is not there throws.
class GameServices {
  public:
    static Framework::Services::Persistence::IPersistencyService& GetDB();
    static Framework::IUserService& GetUser();
    static Framework::IAnalyticsService& GetAnalytics();
    static Framework::IComplianceService& GetComplianceService();
    static IMusicAudio& GetAudioService();
    static INotification& GetNotifications();
    static IAdProvider& GetAdManager();
    static OfferProvider& GetOffers();
    static ChestService& GetChestService();
};

}  // namespace ZazaVediv::Plonko
