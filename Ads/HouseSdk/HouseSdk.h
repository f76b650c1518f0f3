#pragma once

#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Ads/Engine/NativeBridge.h"
#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Core/Trackable.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Routine.h"

namespace Tarvo::Ads::House {

// How the SDK behaves: "ads" in the settings. Tests script it. The slots for tests are always filled.
struct Behaviour {
    enum class Showing { Card, Failure, LowMemory };

    bool fillsRewarded = true;
    bool fillsInterstitials = false;
    bool fillsBanners = false;
    float cardSeconds = 5;   // until the player may leave with the reward
    float pauseMinutes = 0;  // from one reward to the next card that brings one
    int framesLate = 0;      // by so much all messages come later
    Showing showing = Showing::Card;

    FIELDS(Behaviour, fillsRewarded, fillsInterstitials, fillsBanners, cardSeconds, pauseMinutes, framesLate, showing)
};

// An ads SDK of our own, without advertisers: it shows cards about the game instead. By default only rewarded ads are
// filled. It uses no data about the player, so it needs no consent. After a reward, the next rewarded card loads only
// after `pauseMinutes`.
class HouseSdk : public NativeSdk, public Engine::Trackable {
  public:
    explicit HouseSdk(const Behaviour& behaviour);
    // Puts one that behaves as the settings say behind the bridge.
    static void Load();

    Behaviour behaviour;

    NativeHandle Construct(const std::string& className, const NativeArguments& arguments) override;
    NativeValue CallStatic(std::string_view method, const NativeArguments& arguments) override;
    // The objects that carry settings and what is known of the player. Nobody reads them here, but attributes may be
    // asked for.
    NativeValue Call(NativeObject& object, std::string_view method, const NativeArguments& arguments) override;
    bool HasInterstitials() const override { return behaviour.fillsInterstitials; }

  private:
    struct Ad;
    using AdPointer = std::shared_ptr<Ad>;

    AdPointer Create(AdType type, const NativeArguments& arguments);
    NativeValue CallAd(const AdPointer& ad, std::string_view method, const NativeArguments& arguments);
    bool Fills(const Ad& ad) const;
    void Load(const AdPointer& ad);
    Engine::Routine Deliver(AdPointer ad);
    bool IsTooSoon(const Ad& ad) const;
    void LoadContent(const Ad& ad);
    // The player follows a link in it.
    void OpenContent(const NativeArguments& arguments);
    void Show(const AdPointer& ad, const std::string& surface);
    void ShowBeside(const AdPointer& ad, const NativeArguments& arguments);
    void OpenIcon(const AdPointer& ad);
    // True when the player will see a card; what came of it follows.
    bool ShowCard(bool isRewarded, std::function<void(AdCard::Outcome)> afterwards);
    // Once, as soon as a reward is earned, or when the card or the program is closed before.
    void TellOfCard();

    void ReportImpression(const Ad& ad);
    void Confirm(const std::string& impression) const;
    void Send(const std::string& method, const std::string& text) const;

    int32_t _lastHash = 0;
    std::function<void()> _afterCard;
    Engine::Connection _quitting;
    bool _isStarted = false, _isPaused = false;
    std::string _content;                      // for whom it was last loaded
    std::string _lastBanner, _lastFullScreen;  // the impressions, as records
};

}  // namespace Tarvo::Ads::House
