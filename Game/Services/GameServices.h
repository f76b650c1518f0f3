#pragma once

#include <functional>

namespace ZazaVediv::Framework {
class IAdvertisingService;
class IAnalyticsService;
class IAttributionService;
class IComplianceService;
class IPurchaseHandlerService;
class IStore;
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
class IReviewRequestService;
class OfferProvider;

// Starts the framework and the game's own services, and gives the services to the game. One that is not there throws.
class GameServices {
  public:
    // Calls back when every service is there, some frames later: the player may have questions to answer first.
    static void Initialize(std::function<void()> callback);
    static bool IsInit();
    // Everything: also reserve copies, and files that were set aside because nobody could read them. Nothing is kept
    // from then on, whatever the game may still store until it ends.
    static void DeleteAllDataFromDevice();

    static Framework::Services::Persistence::IPersistencyService& GetDB();
    static Framework::IUserService& GetUser();
    static Framework::IAnalyticsService& GetAnalytics();
    static Framework::IComplianceService& GetComplianceService();
    static Framework::IAttributionService& GetAttributionService();
    static IMusicAudio& GetAudioService();
    static INotification& GetNotifications();
    static Framework::IPurchaseHandlerService& GetPurchaseHandlerService();
    static Framework::IStore& GetStore();
    static ChestService& GetChestService();
    static Framework::IAdvertisingService& GetAds();
    static IAdProvider& GetAdManager();
    static IReviewRequestService& GetReviewRequestService();
    static OfferProvider& GetOffers();
};

}  // namespace ZazaVediv::Plonko
