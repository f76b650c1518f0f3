#include "Framework/Services/StandIns.h"

#include "Engine/Files/Assets.h"
#include "Engine/Loop/Application.h"
#include "Engine/Platform/Desktop.h"

namespace ZazaVediv::Framework {

void QidStandIn::Get(std::function<void(const std::string&)>, std::function<void()> errorCallback) {
    Engine::NextFrame(std::move(errorCallback));
}

void InstrumentsStandIn::GetPublicIpAndLocation(
    std::function<void(const std::string&, const std::string&, const std::string&)>,
    std::function<void()> errorCallback) {
    Engine::NextFrame(std::move(errorCallback));
}

void ComplianceStandIn::Start() {
    Engine::NextFrame([this] { OnBootChecksCompleted.Raise({}); });
}

void ComplianceStandIn::ShowPrivacyPolicySettings() { Engine::Desktop::OpenFile(Engine::Assets::Path("Privacy.txt")); }

void KIAPStandIn::Screen(std::function<void(const ScreenData&)> onComplete, std::function<void()>) {
    Engine::NextFrame([onComplete = std::move(onComplete)] { onComplete({.ScreenAllowed = true}); });
}

}  // namespace ZazaVediv::Framework
