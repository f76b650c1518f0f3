#pragma once

#include <string_view>

#include "Framework/Core/Privacy/AppTrackingAuthorizationStatus.h"

namespace ZazaVediv::Framework {

// Reports the steps of the platform's question about tracking. The privacy service boots before analytics, so the
// reports travel as framework events.
class HBRLCoreComplianceAnalyticsHelper {
  public:
    static void TrackATTFunnelStepPopupQueryEvent(bool isAuthorized, bool isSupported, bool isEnabled);
    static void TrackATTFunnelPopupShowStepShownEvent(AppTrackingAuthorizationStatus attStatus,
                                                      std::string_view source);
    static void TrackATTFunnelPopupShowStepNotShownEvent(std::string_view reason,
                                                         AppTrackingAuthorizationStatus attStatus,
                                                         std::string_view source);
    static void TrackATTFunnelStepPopupShowResultEvent(AppTrackingAuthorizationStatus newAttStatus,
                                                       AppTrackingAuthorizationStatus appStartStatus);
    static void TrackATTFunnelOpenSettingStepEvent();
};

}  // namespace ZazaVediv::Framework
