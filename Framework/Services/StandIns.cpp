#include "Framework/Services/StandIns.h"

#include "Engine/Loop/Application.h"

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

}  // namespace ZazaVediv::Framework
