#pragma once

namespace ZazaVediv::Framework {
class IAnalyticsService;
class IUserService;
namespace Services::Persistence {
class IPersistencyService;
}
}  // namespace ZazaVediv::Framework

namespace ZazaVediv::Plonko {

class ChestService;
class IAdProvider;
class IMusicAudio;
class OfferProvider;

// The services as the game asks for them. A service that is not there throws.
class GameServices {
  public:
    static Framework::Services::Persistence::IPersistencyService& GetDB();
    static Framework::IUserService& GetUser();
    static Framework::IAnalyticsService& GetAnalytics();
    static IMusicAudio& GetAudioService();
    static IAdProvider& GetAdManager();
    static OfferProvider& GetOffers();
    static ChestService& GetChestService();
};

}  // namespace ZazaVediv::Plonko
