#include "Framework/Services/Advertising/AdTypeApi.h"

#include <memory>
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
    const auto waiting = std::make_shared<Engine::Connection>();
    *waiting = OnMoment.Subscribe(
        this, [waiting, onFinalize = std::move(onFinalize)](AdMoment moment, const AdEventArgs& args) {
            const bool isDismissed = moment == AdMoment::Dismissed;
            const bool hasFailed = moment == AdMoment::FailedToDisplay || moment == AdMoment::FailedMemoryThreshold;
            if (!(isDismissed || hasFailed) || !waiting->IsConnected()) return;
            waiting->Leave();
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
