/*
 * Tells the rewarded ad of the slot in use what became of its offer, and leaves the same in the
 * crash breadcrumbs.
 */
#include "Framework/Services/Advertising/RewardedAdApi.h"

#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/QADEManager.h"
#include "Framework/Services/Advertising/AdvertisingService.h"
#include "Framework/Services/Advertising/BreadcrumbRecorder.h"

namespace ZazaVediv::Framework {

// Flags may be combined: DidPrompt with DidSurface is 1 + 4 = 5, which matches the first and third
// rows and, for the surface shop, logs "DidPrompt: shop, DidSurface: shop". Zero matches no row
// and logs nothing.
void RewardedAdApi::Notify(RewardedAdNotificationType flags, const std::string& surfaceName) {
    const auto slot = _service.FindSlot(Type());
    if (!slot) return;
    auto* ad = Manager().Find(Type(), *slot);  // none for who is rewarded without a video
    using enum RewardedAdNotificationType;
    // A null method marks the event that has its own call on the ad.
    constexpr struct {
        RewardedAdNotificationType flag;
        const char *method, *name;
    } kRows[] = {{DidPrompt, "didPrompt", "DidPrompt"},
                 {DidPromptAccept, "didPromptAccept", "DidPromptAccept"},
                 {DidSurface, "didSurface", "DidSurface"},
                 {DidSurfaceClick, "didSurfaceClick", "DidSurfaceClick"},
                 {DidNotOfferAd, nullptr, "DidNotOfferAd"}};
    std::string told;
    for (const auto& row : kRows) {
        if ((static_cast<int>(flags) & static_cast<int>(row.flag)) == 0) continue;
        // Without an ad the breadcrumb is still written.
        if (ad) row.method ? ad->Notify(row.method, surfaceName) : ad->DidNotOfferAd();
        told += (told.empty() ? "" : ", ") + std::string(row.name) + ": " + surfaceName;
    }
    if (!told.empty()) BreadcrumbRecorder::Log("Rewarded Ad Surface Reporting: " + told);
}

}  // namespace ZazaVediv::Framework
