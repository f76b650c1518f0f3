/*
 * Reports the boot checks as passed on the frame after the start, so that services still starting
 * can subscribe first, and opens the privacy text from the assets.
 */
#include "Framework/Services/StandIns.h"

#include "Engine/Files/Assets.h"
#include "Engine/Loop/Application.h"
#include "Engine/Platform/Desktop.h"

namespace ZazaVediv::Framework {

void ComplianceStandIn::Start() {
    Engine::NextFrame([this] { OnBootChecksCompleted.Raise({}); });
}

void ComplianceStandIn::ShowPrivacyPolicySettings() { Engine::Desktop::OpenFile(Engine::Assets::Path("Privacy.txt")); }

}  // namespace ZazaVediv::Framework
