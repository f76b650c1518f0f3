#pragma once

#include <vector>

#include "Ads/Engine/BannerRectangle.h"
#include "Debug/DebugOption.h"

namespace Tarvo::Ads::DebugMenu {

// How the ads engine starts in the test scene, and how the menu behaves. All but the place of banners is kept on the
// device.
class QADEUISettingsManager {
  public:
    static const std::vector<ZazaVediv::Plonko::Debug::DebugOption>& Options();

    static inline BannerPosition bannerPosition = BannerPosition::BottomCenter;
    static bool isQadeSDKEnabled();
    // The menu takes up what is kept.
    static void Load();
    // The ads engine does, before it starts. A name that nobody knows throws a FormatError.
    static void SetSettingsFromPrefs();
};

}  // namespace Tarvo::Ads::DebugMenu
