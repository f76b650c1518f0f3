#pragma once

namespace Tarvo::Ads::Engine {

enum class BannerPosition { TopCenter, Centered, BottomCenter };

// Where a banner lies on the device's screen, in pixels from the upper left corner, and the size in points that is
// asked of advertisers.
struct BannerRectangle {
    int x = 0, y = 0;
    int width = 0, height = 0;
    int bannerWidth = 0, bannerHeight = 0;

    static BannerRectangle At(BannerPosition position);
};

}  // namespace Tarvo::Ads::Engine
