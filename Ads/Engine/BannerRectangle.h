#pragma once

#include <string>

namespace Tarvo::Ads {

enum class BannerPosition { TopCenter, Centered, BottomCenter };

// Where a banner lies on the device's screen, in pixels from the upper left corner, and the size in points that is
// asked of advertisers.
struct BannerRectangle {
    int x = 0, y = 0;
    int width = 0, height = 0;
    int bannerWidth = 0, bannerHeight = 0;

    // Away from the edges where the screen is rounded or cut out, if that is wished.
    static BannerRectangle At(BannerPosition position, bool useSafeAreaOnly = true);
    std::string ToText() const;

    // The device's screen is so large that larger banners are asked for.
    static bool IsTablet();
};

}  // namespace Tarvo::Ads
