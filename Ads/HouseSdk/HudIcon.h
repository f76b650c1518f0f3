#pragma once

#include "Ads/Engine/NativeAd.h"

namespace Tarvo::Ads::House {

// What may stand beside an offer to see a card: the first card's picture, at an address that only this program knows.
BrandedHudIcon HudIcon();

}  // namespace Tarvo::Ads::House
