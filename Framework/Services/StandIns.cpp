#include "Framework/Services/StandIns.h"

#include "Engine/Core/Guid.h"
#include "Engine/Loop/Application.h"

namespace ZazaVediv::Framework {

using Services::Persistence::StoredValue;

std::vector<std::string> PersistencyStandIn::GetKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : _values) keys.push_back(key);
    return keys;
}

StoredValue PersistencyStandIn::Get(const std::string& key, StoredValue def) const {
    const auto found = _values.find(key);
    return found != _values.end() && found->second.index() == def.index() ? found->second : def;
}

void PersistencyStandIn::Set(const std::string& key, StoredValue value, bool) { _values[key] = std::move(value); }

std::string UserStandIn::NewUserId() { return Engine::Text::Replace(Engine::NewGuid(), "-", ""); }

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
