/*
 * Shows and hides the banner by passing the slot that Begin returns to the engine's manager; when
 * Begin returns none, the call ends there.
 */
#include "Framework/Services/Advertising/BannerAdApi.h"

#include "Ads/Engine/QADEManager.h"
#include "Engine/Core/Text.h"
#include "Framework/Services/Advertising/AdvertisingService.h"
#include "Framework/Services/Advertising/BreadcrumbRecorder.h"

namespace ZazaVediv::Framework {

void BannerAdApi::Show() {
    const auto slot = Begin("Showing");
    if (!slot) return;
    AdNews::LeaveBreadcrumb(Type(), "Show");
    const auto place = Tarvo::Ads::BannerRectangle::At(_position.value_or(_service.Context().bannerPosition));
    BreadcrumbRecorder::Log(Engine::Text::Format("Banner Set Position X={0}, Y={1}, Width={2}, Height={3}", place.x,
                                                 place.y, place.width, place.height));
    // The manager is given type and slot to name the banner, so it is created before it is placed
    // and shown. Placing it on each Show is what makes a SetPosition since the last one count.
    Manager().Create(Type(), *slot);
    Manager().SetPlace(Type(), *slot, place);
    Manager().Show(Type(), *slot);
}

void BannerAdApi::Hide() {
    const auto slot = Begin("Hiding");
    if (!slot) return;
    AdNews::LeaveBreadcrumb(Type(), "Hide");
    Manager().Hide(Type(), *slot);
}

}  // namespace ZazaVediv::Framework
