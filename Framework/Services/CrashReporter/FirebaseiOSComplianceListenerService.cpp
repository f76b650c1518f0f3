/*
 * Turns Firebase's data collection off when Apple's tracking consent is denied or restricted, and
 * on otherwise.
 */
#include "Framework/Services/CrashReporter/FirebaseiOSComplianceListenerService.h"

#include "Engine/Platform/FirebaseApp.h"

namespace ZazaVediv::Framework {

void FirebaseiOSComplianceListenerService::Apply() const {
    const bool isDenied = _coreComplianceService->IsAppleAppTrackingTransparencyConsentDeniedOrRestricted();
    Log().Debug(isDenied ? "Apple Tracking is denied or restricted. Disabling Data Collection status of Firebase"
                         : "Apple Tracking is NOT denied or restricted. Enabling Data Collection status of Firebase");
    // Written in both cases, so another call after a changed answer overwrites the earlier value.
    Engine::FirebaseApp::isDataCollectionEnabled = !isDenied;
}

}  // namespace ZazaVediv::Framework
