#pragma once

#include <string_view>

#include "Framework/Core/EventDispatcher.h"
#include "Framework/Services/Privacy/AppTrackingAuthorizationStatus.h"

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
    // Of the game's own popup before the question: "show", "allow" or "close", with whatever the game adds.
    static void TrackATTOnboardingPopupEvent(std::string_view launchReason, std::string_view action,
                                             EventPayload customEventDataMap);
};

}  // namespace ZazaVediv::Framework
