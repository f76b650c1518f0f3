/*
 * Writes the current tracking status to the debug log each time Apply runs, and changes no state
 * of its own.
 */
#include "Framework/Services/Privacy/EngineComplianceListenerService.h"

#include "Engine/Core/EnumNames.h"

namespace ZazaVediv::Framework {

void EngineComplianceListenerService::Apply() const {
    Log().Debug("Tracking is {0}; the engine has no analytics of its own.",
                Engine::EnumName(_coreComplianceService->AppleAppTrackingTransparencyUserConsentStatus()));
}

}  // namespace ZazaVediv::Framework
