#pragma once

#include <vector>

#include "Ads/Engine/BannerRectangle.h"
#include "Debug/DebugOption.h"

namespace Tarvo::Ads::DebugMenu {

// The settings of the ads engine in the test scene, and of the menu itself. All but the place of banners are stored in
// the device's preferences.
class QADEUISettingsManager {
  public:
    static const std::vector<ZazaVediv::Plonko::Debug::DebugOption>& Options();

    static inline BannerPosition bannerPosition = BannerPosition::BottomCenter;
    static bool isQadeSDKEnabled();
    // Applies the stored settings to the menu.
    static void Load();
    // Applies them to the ads engine, before it starts. An unknown name throws a FormatError.
    static void SetSettingsFromPrefs();
};

}  // namespace Tarvo::Ads::DebugMenu
