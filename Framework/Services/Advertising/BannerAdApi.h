#pragma once

#include "Ads/Engine/BannerRectangle.h"
#include "Framework/Services/Advertising/AdTypeApi.h"

namespace ZazaVediv::Framework {

// A banner stands beside the game until it is hidden. One that finds no advertisement takes no room.
class BannerAdApi : public AdTypeApi {
  public:
    using Position = Tarvo::Ads::BannerPosition;

    explicit BannerAdApi(AdvertisingService& service) : AdTypeApi(service, AdType::BannerAd) {}

    void Show();
    void Hide();
    // Takes effect when a banner is shown the next time.
    void SetPosition(Position position) { _position = position; }

  private:
    std::optional<Position> _position;
};

}  // namespace ZazaVediv::Framework
