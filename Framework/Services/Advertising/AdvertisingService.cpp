#include "Framework/Services/Advertising/AdvertisingService.h"

#include <utility>

#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/QADEManager.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Ref.h"
#include "Engine/Platform/Product.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Information/DeviceInfo.h"

namespace ZazaVediv::Framework {
namespace {

constexpr int kClientIdPhone = 3, kClientIdTablet = 13;

bool IsEnd(AdMoment moment) {
    using enum AdMoment;
    return moment == Dismissed || moment == FailedToDisplay || moment == FailedToLoad ||
           moment == FailedMemoryThreshold;
}

}  // namespace

AdvertisingService::AdvertisingService() = default;
AdvertisingService::~AdvertisingService() = default;

void AdvertisingService::Awake() {
    _context = AdsContext::Fetch();
    _slots.emplace(_context.adSlots);
}

void AdvertisingService::Start() {
    if (!_context.missing.empty()) {
        std::string keys;
        for (const std::string& key : _context.missing) keys += (keys.empty() ? "" : ", ") + key;
        Log().Error("Following fields are mandatory that should be provided via Context: {0}", keys);
        Log().Error("ATTENTION: ADVERTISING SERVICE CANNOT WORK DUE TO ERROR MESSAGE(S) ABOVE!");
        return;
    }
    _manager = std::make_unique<Tarvo::Ads::Engine::QADEManager>();
    const auto answered = [this](const std::string& message) {
        Log().Info("Ads initialization ended with status: {0} {1}", IsInitialized(), message);
        OnSdkInitialized.Raise(IsInitialized());
    };
    _manager->OnSDKInitialized.Subscribe(this, answered).Keep();
    const auto happened = [this](const auto& ad, AdMoment moment, const AdEventArgs& args) {
        HandleMoment(ad, moment, args);
    };
    _manager->OnAdMoment.Subscribe(this, happened).Keep();

    Log().Info("Ads initialization begin.");
    const Engine::Ref<AdvertisingService> self(this);
    _qidService->Get(
        [self](const std::string& qid) {
            if (self) self->StartSdk(qid);
        },
        [self] {
            if (self) self->StartSdk({});
        });
}

void AdvertisingService::StartSdk(const std::string& playerId) {
    Log().Info("Ads initialization continues with {0}.", playerId.empty() ? "no ID" : "ID");
    _manager->Start({.clientId = DeviceInfo::IsTablet() ? kClientIdTablet : kClientIdPhone,
                     .appId = _context.appId,
                     .appVersion = ApplicationInfo::Version(),
                     .productName = Engine::Product::Current().name,
                     .playerId = playerId,
                     .continueLoadingInterstitials = _context.continueLoadingInterstitials});
}

bool AdvertisingService::IsInitialized() const { return _manager && _manager->IsInitialized(); }

std::optional<std::string> AdvertisingService::FindSlot(AdType type) {
    if (!IsInitialized()) {
        Log().Debug("{0} is not ready to use any API. Wait for initialization.", Engine::EnumName(type));
        return std::nullopt;
    }
    if (_isDisabled) {
        Log().Debug("Cannot make any API calls because Ads are currently DISABLED.");
        return std::nullopt;
    }
    const auto slot = _slots->Get(type, _context.pickBehavior);
    if (!slot) Log().Error("'{0}' AdType has not slots declared in 'AdsContext' context.", Engine::EnumName(type));
    return slot;
}

void AdvertisingService::ShowBanner() {
    if (const auto slot = FindSlot(AdType::BannerAd)) {
        _manager->ShowBanner(*slot, Tarvo::Ads::Engine::BannerRectangle::At(_bannerPosition));
    }
}

void AdvertisingService::HideBanner() {
    const auto slot = FindSlot(AdType::BannerAd);
    if (auto* banner = slot ? _manager->Find(AdType::BannerAd, *slot) : nullptr) banner->Hide();
}

// Holds from the next time on that one is shown.
void AdvertisingService::SetBannerPosition(Tarvo::Ads::Engine::BannerPosition position) { _bannerPosition = position; }

void AdvertisingService::CreateGuardInitializationZone(std::function<void(bool)> onContinue) {
    if (IsInitialized()) return onContinue(true);
    const auto waiting = std::make_shared<Engine::Connection>();
    *waiting = OnSdkInitialized.Subscribe(this, [waiting, onContinue = std::move(onContinue)](bool success) {
        if (!waiting->IsConnected()) return;
        waiting->Leave();
        onContinue(success);
    });
}

void AdvertisingService::Disable() {
    for (const AdType type : {AdType::BannerAd, AdType::InterstitialAd, AdType::RewardedAd}) {
        if (const auto slot = FindSlot(type)) _manager->Destroy(type, *slot);
    }
    _isDisabled = true;
}

// The ad is gone before anybody hears of its end, so that a new one can be loaded at once. A banner stays.
void AdvertisingService::HandleMoment(const Tarvo::Ads::Engine::NativeAd& ad, AdMoment moment,
                                      const AdEventArgs& args) {
    const AdType type = ad.Type();
    Log().Info("{0} {1}, SurfaceName={2}, DidReceiveCredit={3}, ImpressionId={4}, Stage={5}", Engine::EnumName(type),
               Engine::EnumName(moment), args.surfaceName, args.didReceiveCredit, args.impressionId, args.stage);
    if (IsEnd(moment) && type != AdType::BannerAd) _manager->Destroy(type, ad.SlotName());
    if (type == AdType::InterstitialAd) _interstitialAd.OnMoment.Raise(moment, args);
    if (type == AdType::RewardedAd) _rewardedAd.OnMoment.Raise(moment, args);
    Report(type, moment);
}

void AdvertisingService::Report(AdType type, AdMoment moment) const {
    const bool isSeen = moment == AdMoment::Displayed || moment == AdMoment::Clicked;
    const bool hasFailed = moment == AdMoment::FailedToDisplay && type != AdType::BannerAd;
    if (!isSeen && !hasFailed) return;
    const char* unit = type == AdType::BannerAd         ? "BANNER"
                       : type == AdType::InterstitialAd ? "INTERSTITIAL"
                                                        : "REWARDED_VID";
    _analyticsService->TrackEvent(
        "ad_request", {{"type", isSeen ? "impression" : "failedToPlay"}, {"ad_unit_id", unit}, {"network_type", ""}});
}

}  // namespace ZazaVediv::Framework
