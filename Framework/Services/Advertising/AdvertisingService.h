#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Advertising/AdSlotRepository.h"
#include "Framework/Services/Advertising/AdTypeApi.h"
#include "Framework/Services/Advertising/IAdvertisingService.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/PlayerId/IQidService.h"

namespace Tarvo::Ads::Engine {
class NativeAd;
class QADEManager;
}  // namespace Tarvo::Ads::Engine

namespace ZazaVediv::Framework {

// Starts the ads engine as soon as the player's id is known, and leads the game's wishes to it and its news back.
class AdvertisingService : public AbstractService, public IAdvertisingService {
  public:
    AdvertisingService();
    ~AdvertisingService() override;

    void Awake() override;
    void Start() override;

    bool IsInitialized() const override;
    AdTypeApi& InterstitialAd() override { return _interstitialAd; }
    AdTypeApi& RewardedAd() override { return _rewardedAd; }
    void ShowBanner() override;
    void HideBanner() override;
    void SetBannerPosition(Tarvo::Ads::Engine::BannerPosition position) override;
    void CreateGuardInitializationZone(std::function<void(bool)> onContinue) override;
    void Disable() override;
    void Enable() override { _isDisabled = false; }
    bool IsDisabled() const override { return _isDisabled; }

    // The slot to use for that type, if it can be used at all now.
    std::optional<std::string> FindSlot(AdType type);
    Tarvo::Ads::Engine::QADEManager& Manager() { return *_manager; }

  private:
    void StartSdk(const std::string& playerId);
    void HandleMoment(const Tarvo::Ads::Engine::NativeAd& ad, AdMoment moment, const AdEventArgs& args);
    void Report(AdType type, AdMoment moment) const;

    ServiceDependency<IQidService> _qidService{this};
    ServiceDependency<IAnalyticsService> _analyticsService{this};

    AdsContext _context;
    std::optional<AdSlotRepository> _slots;
    std::unique_ptr<Tarvo::Ads::Engine::QADEManager> _manager;
    AdTypeApi _interstitialAd{*this, AdType::InterstitialAd};
    AdTypeApi _rewardedAd{*this, AdType::RewardedAd};
    Tarvo::Ads::Engine::BannerPosition _bannerPosition{};
    bool _isDisabled = false;
};

}  // namespace ZazaVediv::Framework
