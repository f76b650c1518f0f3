#pragma once

#include <map>
#include <string>

#include "Ads/Engine/NativeBridge.h"
#include "Engine/Records/Fields.h"

namespace Tarvo::Ads::House {

// How the SDK behaves: "ads" in the settings. Tests script it.
struct Behaviour {
    enum class Showing { Card, Failure, LowMemory };

    bool fillsRewarded = true;
    bool fillsInterstitials = false;
    float cardSeconds = 5;  // until the player may leave with the reward
    int framesLate = 0;     // by so much all messages come later
    Showing showing = Showing::Card;

    FIELDS(Behaviour, fillsRewarded, fillsInterstitials, cardSeconds, framesLate, showing)
};

// An ads SDK of our own. It knows no advertisers: it shows cards of the game in their place, and finds nothing for ads
// that nobody has asked to see.
class HouseSdk : public Engine::NativeSdk {
  public:
    explicit HouseSdk(const Behaviour& behaviour) : behaviour(behaviour) {}
    // Puts one that behaves as the settings say behind the bridge.
    static void Load();

    Behaviour behaviour;

    Engine::NativeHandle Construct(const std::string& className, const Engine::NativeArguments& arguments) override;
    Engine::NativeValue CallStatic(std::string_view method, const Engine::NativeArguments& arguments) override;
    // The objects that carry settings and what is known of the player. Nobody reads them here.
    Engine::NativeValue Call(Engine::NativeObject&, std::string_view, const Engine::NativeArguments&) override {
        return {};
    }

  private:
    struct Ad;
    std::shared_ptr<Ad> Create(const std::string& kind);
    void Load(const std::shared_ptr<Ad>& ad);
    void Show(const std::shared_ptr<Ad>& ad, const std::string& surface);
    void Send(const std::string& method, const std::string& text) const;

    int32_t _lastHash = 0;
};

}  // namespace Tarvo::Ads::House
