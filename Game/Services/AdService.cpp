/*
 * Decides whether an ad may be loaded or shown, from what the player owns and from whether the ads
 * SDK is ready. Loading, banner calls and notifications go through WhenReady, while the questions
 * about what can be shown are answered at once from the present state. What the ads report comes
 * back through the subscriptions made in Start, which update the reward buttons and the room kept
 * below the game. ShowBanner, HideBanner and the banner subscription share _wantsBanner.
 */
#include "Game/Services/AdService.h"

#include <utility>

#include "Ads/Engine/NativeBridge.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/Screen.h"
#include "Framework/Services/Advertising/BannerAdApi.h"
#include "Framework/Services/Advertising/RewardedAdApi.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

using Framework::AdEventArgs;
using Framework::AdTypeApi;
using Tarvo::Ads::AdMoment;
using Tarvo::Ads::BannerRectangle;

namespace {

// Sees neither banners nor interstitials. Rewards for watching are there for everybody.
bool IsAdFree() { return !PlayerUtils::CanSeeAds() || PlayerUtils::HasRemoveAds(); }

std::string NameOf(std::optional<RewardedSurfaces> surface) { return surface ? Engine::EnumName(*surface) : ""; }

void LoadIfNeeded(AdTypeApi& ads) {
    if (!ads.IsAvailable()) ads.Precache();
}

}  // namespace

void AdService::Start() {
    // Buttons promise a reward only while there is something to see for it.
    const auto showOffers = [this](auto&&...) { UiUtils::UpdateRewardedStatus(CanShowRewardedVideo()); };
    _ads->RewardedAd().OnMoment.Subscribe(this, showOffers).Keep();
    // A banner that was filled lies beside the game, not on it.
    const auto makeRoom = [this](AdMoment moment, auto&&) {
        // A banner can be filled after HideBanner has run. Without the second test it would take
        // room for a banner that nobody wants.
        if (moment != AdMoment::Displayed || !_wantsBanner) return;
        Engine::Screen::LeaveRoomBelow(static_cast<float>(BannerRectangle::At(BannerPosition::BottomCenter).height));
    };
    _ads->BannerAd().OnMoment.Subscribe(this, makeRoom).Keep();
}

void AdService::WhenReady(std::function<void()> work) {
    _ads->CreateGuardInitializationZone([work = std::move(work)](bool success) {
        if (success) work();
    });
}

void AdService::PrepareRewardedVideo() {
    // Such a player needs no video, so none is loaded, and the buttons are switched on here
    // without waiting for an ad to report.
    if (PlayerUtils::HasSkipRV()) return UiUtils::UpdateRewardedStatus(true);
    WhenReady([this] { LoadIfNeeded(_ads->RewardedAd()); });
}

bool AdService::CanShowRewardedVideo() { return HasRewardedVideo() || PlayerUtils::HasSkipRV(); }
bool AdService::HasRewardedVideo() const { return _ads->IsInitialized() && _ads->RewardedAd().IsAvailable(); }

void AdService::ShowRewardedVideo(Engine::Callback<void()> callback, std::optional<RewardedSurfaces> surface) {
    // With nothing to show, the wish only starts a load: the callback is dropped, and the player
    // has to ask again.
    if (!CanShowRewardedVideo()) return PrepareRewardedVideo();
    AdTypeApi& ads = _ads->RewardedAd();
    // CanShowRewardedVideo also lets players with HasSkipRV pass, so the video itself is asked for
    // here.
    if (HasRewardedVideo()) UiUtils::EnablePowerUpButtons();
    ads.ShowIfAvailableOrPrecache(NameOf(surface),
                                  [&ads, callback = std::move(callback)](bool success, const AdEventArgs* told) {
                                      // told is read only after success, and a video that was
                                      // shown without credit pays nothing. Either way the next one
                                      // is then loaded.
                                      if (success && told->didReceiveCredit) callback();
                                      LoadIfNeeded(ads);
                                  });
}

void AdService::NotifyRewardedAd(RewardedAdNotificationType flags, std::optional<RewardedSurfaces> surface) {
    WhenReady([=, this] { _ads->RewardedAd().Notify(flags, NameOf(surface)); });
}

bool AdService::HasInterstitials() const { return Tarvo::Ads::NativeBridge::HasInterstitials(); }

bool AdService::CanShowInterstitial() {
    return !IsAdFree() && _ads->IsInitialized() && _ads->InterstitialAd().IsAvailable();
}

void AdService::PrepareInterstitial() {
    if (!IsAdFree()) WhenReady([this] { LoadIfNeeded(_ads->InterstitialAd()); });
}

void AdService::ShowInterstitial() {
    // An ad that was not ready is not shown later; the request only loads one for the next time.
    if (CanShowInterstitial()) _ads->InterstitialAd().Show("TemporarySurfaceName");
    else PrepareInterstitial();
}

void AdService::ShowBanner() {
    if (IsAdFree()) return;
    _wantsBanner = true;
    WhenReady([this] { _ads->BannerAd().Show(); });
}

void AdService::HideBanner() {
    // There is no IsAdFree test here, so a banner can still be taken away after the player has
    // become free of ads. The room is given back at once, without waiting for the SDK.
    _wantsBanner = false;
    Engine::Screen::LeaveRoomBelow(0);
    WhenReady([this] { _ads->BannerAd().Hide(); });
}

void AdService::SetBannerPosition(BannerPosition position) {
    WhenReady([=, this] { _ads->BannerAd().SetPosition(position); });
}

}  // namespace ZazaVediv::Plonko
