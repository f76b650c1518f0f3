#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Ads/Engine/AdTypes.h"
#include "Ads/Engine/BannerRectangle.h"
#include "Ads/Engine/NativeBridge.h"
#include "Engine/Records/Fields.h"

namespace Tarvo::Ads {

// A picture that may stand beside an offer to watch an ad.
struct BrandedHudIcon {
    std::string url, title, subtext;
    float height = 0, width = 0;
    FIELDS(BrandedHudIcon, url, title, subtext, height, width)
};

// In points; -1 stands for any.
struct AdSize {
    int width = -1, height = -1;
};

// One ad of the SDK, for one slot. Its state lives in the SDK, which reports changes in messages that name the ad by
// the hash of its native object.
class NativeAd {
  public:
    // A dynamic placement has to know from the start on which surface it will be. What stands beside the game can be
    // kept small.
    static std::shared_ptr<NativeAd> Create(AdType type, const std::string& slotName,
                                            const std::string& surfaceName = {}, const AdSize& largest = {});
    // The living ad of that type and number, as messages write it, if any.
    static std::shared_ptr<NativeAd> Find(AdType type, std::string_view hash);
    ~NativeAd() { Dispose(); }
    // Destroys the native ad. Messages that are still on their way find nobody, and calls do nothing.
    void Dispose();

    AdType Type() const { return _type; }
    const std::string& SlotName() const { return _slotName; }

    void Precache();
    bool IsAvailable() const;
    // Banners and icons are shown at their place, beside the game, until they are hidden.
    void Show(const std::string& surfaceName);
    void SetPlace(const BannerRectangle& place) { _place = place; }
    void Hide();

    // Tells the SDK what became of an offer: "didPrompt" and its like.
    void Notify(std::string_view method, const std::string& surfaceName);
    void DidNotOfferAd();
    std::string OfferImageUrl() const;
    std::optional<BrandedHudIcon> GetBrandedHudIcon() const;

    Engine::Event<AdMoment, const AdEventArgs&> onMoment;

  private:
    NativeAd(AdType type, const std::string& slotName, NativeHandle handle);
    // Nothing is called without a method, or for an ad that is gone.
    NativeValue Call(std::string_view method, NativeArguments arguments = {}) const;

    const AdType _type;
    const std::string _slotName;
    NativeHandle _handle;
    BannerRectangle _place;
};

}  // namespace Tarvo::Ads
