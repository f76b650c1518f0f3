/*
 * Replaces services around the game with ones that write down calls or answer from public fields.
 * TestServices boots them into the global locator and keeps references, through which a test sets
 * the fields beforehand and reads the records afterwards. Settings go through PersistencyService
 * itself. Where a callback is called at all, it runs before the method returns, so the test need
 * not wait.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Core/IMusicAudio.h"

// Writes down what is reported: "ui type=play screen=main_menu".
class AnalyticsLog : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Framework::IAnalyticsService {
  public:
    // In the order of reporting, the newest last.
    std::vector<std::string> events;

    void TrackEvent(const std::string& eventName, const ZazaVediv::Framework::EventData& eventData) override;
    // Revenue goes into the same list with the amount in its name: 499 with currency=EUR becomes
    // "revenue 499 currency=EUR".
    void TrackRevenue(int amount, const ZazaVediv::Framework::EventData& parameters) override {
        TrackEvent("revenue " + std::to_string(amount), parameters);
    }
    ZazaVediv::Framework::AnyValue CreateServerRevenueEvent(const std::string&, int,
                                                            const ZazaVediv::Framework::EventData&) override {
        return {};
    }
    // The function is never called, so such values do not show up in the events.
    void AddConfigFromContext(const std::string&, const std::function<std::optional<std::string>()>&) override {}
    void RemoveConfigFromContext(const std::string&) override {}
    // Also wipes what the test has not looked at yet, so earlier events have to be checked before.
    void DestroyAnalyticsData() override { events.clear(); }
    ZazaVediv::Framework::Environment GetEnvironment() const override { return {}; }
    bool IsReady() const override { return true; }
    ZazaVediv::Framework::IAnalyticsAdapter* GetImplementationById(const std::string&) const override {
        return nullptr;
    }
    // Leaves no trace in the events, unlike TrackEvent.
    void PublishEvent(const ZazaVediv::Framework::AnalyticsImplementationEvent&) override {}
    const Engine::OrderedMap<ZazaVediv::Framework::AnyValue>* GetTrackingProviderConversionPayload(
        const std::string&) const override {
        return nullptr;
    }
    const Engine::OrderedMap<ZazaVediv::Framework::AnyValue>* GetTrackingProviderAppOpenAttributionPayload(
        const std::string&) const override {
        return nullptr;
    }
};

// Writes down the effects that would be heard.
class AudioLog : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Plonko::IMusicAudio {
  public:
    // One entry per call, so an effect played twice stands here twice. Played tells whether it was
    // heard, not how often or when.
    std::vector<std::string> effects;
    bool Played(std::string_view effect) const { return std::ranges::find(effects, effect) != effects.end(); }

    void PlayEffect(std::string_view effect, float, float, bool) override { effects.emplace_back(effect); }
    // Stays false even after ToggleAudio, which does nothing.
    bool IsMuted() const override { return false; }
    void ToggleAudio() override {}
    void SetMusic(ZazaVediv::Plonko::Music, const std::string&) override {}
    void PlayMusic(float, float) override {}
    void PauseMusic() override {}
    void UnpauseMusic() override {}
    bool IsMusicMuted() const override { return false; }
    void ToggleMusic() override {}
    // Takes nothing off the list: Played remains true for a stopped effect.
    void StopEffect(std::string_view) override {}
    void PauseLoopingSounds() override {}
    void UnpauseLoopingSounds() override {}
};

// Has a rewarded video when the test says so; the player always watches it to its end.
class AdsOnDemand : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Plonko::IAdProvider {
  public:
    // Off at first, so a test has to switch it on. Showing a video does not use it up; it stays
    // until the test clears it.
    bool hasRewardedVideo = false;
    bool hasInterstitials = false;

    void PrepareRewardedVideo() override {}
    bool CanShowRewardedVideo() override { return hasRewardedVideo; }
    void ShowRewardedVideo(Engine::Callback<void()> callback,
                           std::optional<ZazaVediv::Plonko::RewardedSurfaces>) override {
        // Without a video the callback is dropped, and the caller hears nothing of it.
        if (hasRewardedVideo) callback();
    }
    void NotifyRewardedAd(ZazaVediv::Plonko::RewardedAdNotificationType,
                          std::optional<ZazaVediv::Plonko::RewardedSurfaces>) override {}
    bool HasInterstitials() const override { return hasInterstitials; }
    void PrepareInterstitial() override {}
    // False even with hasInterstitials set, which changes only the answer of HasInterstitials.
    bool CanShowInterstitial() override { return false; }
    void ShowInterstitial() override {}
    void ShowBanner() override {}
    void HideBanner() override {}
    void SetBannerPosition(ZazaVediv::Plonko::BannerPosition) override {}
};

// Holds one purchase, when the test says so, until it is committed.
class OnePurchase : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Framework::IPurchaseHandlerService {
  public:
    bool isHeld = false;

    bool HasUnhandledPurchaseItem() const override { return isHeld; }
    void CommitAll() override { isHeld = false; }
    // True just for the first call after isHeld was set, since the exchange clears it. The name
    // passed in is not compared.
    bool Commit(std::string_view) override { return std::exchange(isHeld, false); }
    // Empty even while a purchase is held, so code that needs its details finds none.
    std::vector<ZazaVediv::Framework::PurchaseInfo> GetPurchaseItemList() const override { return {}; }
    std::vector<ZazaVediv::Framework::StoreProduct> GetStoreItemList() const override { return {}; }
    // Reports success at once, each time it is called.
    void EnsureStoreInitialization(Engine::Callback<void(bool)> onInitialization) override { onInitialization(true); }
};

// The services that game code asks for, booted in a form that tests can set and look into.
struct TestServices {
    // A second TestServices empties the locator that the first one filled, so game code then finds
    // only the newer services.
    TestServices();

    // Has to stay the first member: members are initialized in this order, and the initializer of
    // db clears the locator, which would throw out any service booted before it.
    ZazaVediv::Framework::PersistencyService& db;
    AnalyticsLog& analytics;
    AudioLog& audio;
    AdsOnDemand& ads;
    OnePurchase& purchases;
};
