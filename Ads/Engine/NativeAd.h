#pragma once

#include <memory>
#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Ads/Engine/NativeBridge.h"

namespace Tarvo::Ads::Engine {

struct BannerRectangle;

// One advertisement of the SDK, for one slot. Whether it is loaded or seen only the SDK knows; it tells of all changes
// by messages, which find the ad by the number of its native object.
class NativeAd {
  public:
    static std::shared_ptr<NativeAd> Create(AdType type, const std::string& slotName);
    // The living ad of that type and number, if any.
    static std::shared_ptr<NativeAd> Find(AdType type, int32_t hash);
    ~NativeAd() { Dispose(); }
    // Destroys the native ad. Messages that are still on their way find nobody, and calls do nothing.
    void Dispose();

    AdType Type() const { return _type; }
    const std::string& SlotName() const { return _slotName; }

    void Precache() { Call("precache{0}"); }
    bool IsAvailable() const { return NativeBridge::As<bool>(Call("is{0}Available")); }
    void Show(const std::string& surfaceName);
    // Banners stand beside the game until they are hidden.
    void ShowAt(const BannerRectangle& place);
    void Hide();
    // Tells the SDK what became of an offer: "didPrompt" and its like.
    void Notify(std::string_view method, const std::string& surfaceName);
    void DidNotOfferAd();

    ::Engine::Event<AdMoment, const AdEventArgs&> onMoment;

  private:
    NativeAd(AdType type, const std::string& slotName);
    // The method has the type in its name: "precacheRewardedAd".
    NativeValue Call(std::string_view method) const;

    const AdType _type;
    const std::string _slotName;
    NativeHandle _handle;
};

}  // namespace Tarvo::Ads::Engine
