#include "Framework/Services/Advertising/AdTypeApi.h"

#include <utility>

#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/QADEManager.h"
#include "Framework/Services/Advertising/AdvertisingService.h"
#include "Framework/Services/Advertising/RewardedAdNotificationType.h"

namespace ZazaVediv::Framework {

bool AdTypeApi::IsAvailable() const {
    const auto slot = _service.FindSlot(_type);
    return slot && _service.Manager().IsAvailable(_type, *slot);
}

void AdTypeApi::Precache() {
    if (const auto slot = _service.FindSlot(_type)) _service.Manager().Precache(_type, *slot);
}

void AdTypeApi::Show(const std::string& surfaceName) {
    if (const auto slot = _service.FindSlot(_type)) _service.Manager().Show(_type, *slot, surfaceName);
}

void AdTypeApi::ShowIfAvailableOrPrecache(const std::string& surfaceName, Finalize onFinalize) {
    if (!IsAvailable()) {
        Precache();
        return onFinalize(nullptr);
    }
    // One at a time: whoever waits for a view that never told of its end is not paid for the next one.
    _showing = OnMoment.Subscribe(this, [this, onFinalize = std::move(onFinalize)](AdMoment moment, const auto& args) {
        const bool isDismissed = moment == AdMoment::Dismissed;
        const bool hasFailed = moment == AdMoment::FailedToDisplay || moment == AdMoment::FailedMemoryThreshold;
        if (!isDismissed && !hasFailed) return;
        _showing.Leave();
        onFinalize(isDismissed ? &args : nullptr);
    });
    Show(surfaceName);
}

void AdTypeApi::Notify(RewardedAdNotificationType flags, const std::string& surfaceName) {
    const auto slot = _service.FindSlot(_type);
    auto* ad = slot ? _service.Manager().Find(_type, *slot) : nullptr;
    if (!ad) return;
    using enum RewardedAdNotificationType;
    const auto has = [=](RewardedAdNotificationType flag) {
        return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
    };
    if (has(DidPrompt)) ad->Notify("didPrompt", surfaceName);
    if (has(DidPromptAccept)) ad->Notify("didPromptAccept", surfaceName);
    if (has(DidSurface)) ad->Notify("didSurface", surfaceName);
    if (has(DidSurfaceClick)) ad->Notify("didSurfaceClick", surfaceName);
    if (has(DidNotOfferAd)) ad->DidNotOfferAd();
}

}  // namespace ZazaVediv::Framework
