/*
 * Settles when the program was installed and, where a bridge was given, starts the provider with
 * the version from that record. Awake has to run before Start, since LoadInstall picks its path by
 * the flag that Awake sets.
 */
#include "Framework/Services/Attribution/HBRLAttributionService.h"

#include "Engine/Core/NotedTime.h"
#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kAttributionKey = "hbrl-attribution-app-data";
// Installs from before there was such a record count as made on 1 January 2016.
constexpr HBRLAppAttributionData kOldInstall{1451606400, HBRLAttributionSystemVersion::Version1};

}  // namespace

void HBRLAttributionService::Awake() { _isFirstInstallSession = _userService->IsFirstInstall(); }

void HBRLAttributionService::Start() {
    LoadInstall();
    if (!_skanBridge) return;
    _provider.emplace(*_skanBridge, *_persistencyService);
    // LoadInstall fills the record on every path, so it can be read here without a check.
    _provider->Start(_appAttributionData->attributionSystemVersion);
}

void HBRLAttributionService::LoadInstall() {
    if (!_isFirstInstallSession) {
        _appAttributionData = StoredRecord::Find<HBRLAppAttributionData>(*_persistencyService, kAttributionKey);
        // A good record returns without a write; one whose time had to be mended goes on to be
        // stored again.
        if (_appAttributionData && !Engine::MendIfAhead(_appAttributionData->firstInstallTimestamp)) return;
    }
    if (!_appAttributionData) {
        _appAttributionData =
            _isFirstInstallSession ? HBRLAppAttributionData{Engine::DateTime::UtcNow().UnixSeconds()} : kOldInstall;
    }
    _persistencyService->SetString(kAttributionKey, Engine::ToJson(*_appAttributionData), true);
}

}  // namespace ZazaVediv::Framework
