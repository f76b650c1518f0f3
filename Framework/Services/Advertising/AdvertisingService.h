#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Advertising/AdSlotManager.h"
#include "Framework/Services/Advertising/AdUtility.h"
#include "Framework/Services/Advertising/BannerAdApi.h"
#include "Framework/Services/Advertising/IAdvertisingService.h"
#include "Framework/Services/Advertising/RewardedAdApi.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/PlayerId/IQidService.h"
#include "Framework/Services/Privacy/IComplianceService.h"

namespace Tarvo::Ads {
class NativeAd;
class QADEManager;
}  // namespace Tarvo::Ads

namespace ZazaVediv::Framework {

// Starts the ads engine once the player's id is known and his consent is synchronised. Passes the game's calls on to
// the engine, and the engine's events back to the game.
class AdvertisingService : public AbstractService, public IAdvertisingService {
  public:
    // For a tester the slots for tests can be used as well.
    explicit AdvertisingService(bool isAdhoc = false);
    ~AdvertisingService() override;

    void Awake() override;
    void Start() override;
    void Destroy() override;

    bool IsInitialized() const override;
    BannerAdApi& BannerAd() override { return _bannerAd; }
    AdTypeApi& InterstitialAd() override { return _interstitialAd; }
    AdTypeApi& PrestitialAd() override { return _prestitialAd; }
    RewardedAdApi& RewardedAd() override { return _rewardedAd; }
    AdTypeApi& CustomContent() override { return _customContent; }
    Tarvo::Ads::UserContext Targeting() const override;
    void CreateGuardInitializationZone(Engine::Callback<void(bool)> onContinue) override;
    void Disable() override;
    void Enable() override { _isDisabled = false; }
    bool IsDisabled() const override { return _isDisabled; }

    AdUtility& Reports() { return *_reports; }

    // For the types: what they may use, and the way on to the engine.
    bool CanUse(AdType type) const;
    std::optional<std::string> FindSlot(AdType type);  // that is to be used, if any can be used now
    AdSlotManager& Slots() { return *_slots; }
    const AdsContext& Context() const { return _context; }
    AdSlotPickBehavior PickBehavior() const { return _context.pickBehavior; }
    bool IsAdhoc() const { return _isAdhoc; }
    Tarvo::Ads::QADEManager& Manager() { return *_manager; }

  private:
    void ReportSlots(const AdSlotRepository& slots, bool isTestMode) const;
    std::array<AdTypeApi*, 4> ShownTypes();  // all but custom content
    void SetUpManager();
    void StartWith(const std::string& playerId);
    void StartSdk(const std::string& playerId);
    void FollowFacebookLogin();  // the SDK may know who is logged in
    void HandleMoment(const Tarvo::Ads::NativeAd& ad, AdMoment moment, const Tarvo::Ads::AdEventArgs& told);

    ServiceDependency<IQidService> _qidService{this};
    ServiceDependency<IComplianceService> _complianceService{this};
    ServiceDependency<IAnalyticsService> _analyticsService{this};

    const bool _isAdhoc;
    AdsContext _context;
    std::optional<AdSlotManager> _slots;
    std::optional<AdUtility> _reports;
    std::unique_ptr<Tarvo::Ads::QADEManager> _manager;
    BannerAdApi _bannerAd{*this};
    AdTypeApi _interstitialAd{*this, AdType::InterstitialAd};
    AdTypeApi _prestitialAd{*this, AdType::PrestitialAd};
    RewardedAdApi _rewardedAd{*this};
    AdTypeApi _customContent{*this, AdType::CustomContent};
    bool _isDisabled = false;
    Engine::Connection _loggedIn, _loggedOut;
};

}  // namespace ZazaVediv::Framework
