/*
 * Puts the platform's tracking script on a scene object of its own and stands in front of it.
 * Start creates the object and waits for the script's OnInitialized; until then Script() throws.
 * After that, status, request and settings reach the script only if the service is enabled and the
 * platform supported; otherwise the status is NotDetermined and the settings stay closed.
 */
#include "Framework/Services/Privacy/HBRLAppleAppTrackingComplianceService.h"

#include "Engine/Scene/Scene.h"
#include "Framework/Services/Privacy/IAppTrackingTransparencyScript.h"

namespace ZazaVediv::Framework {

void HBRLAppleAppTrackingComplianceService::Start() {
    Engine::SceneObject& object = Engine::SceneObject::Create("AppTrackingTransparency");
    Engine::Scene::Survive(object);
    _script = AddScript(object);
    // Subscribed right after the script is added, since the script raises this from its OnStart.
    // The flag is set before raising, so listeners already find IsInitialized() true.
    _script->OnInitialized
        .Subscribe(this,
                   [this] {
                       _isInitialized = true;
                       OnInitialized.Raise();
                   })
        .Keep();
}

IAppTrackingTransparencyScript& HBRLAppleAppTrackingComplianceService::AddScript(Engine::SceneObject& object) const {
    return object.AddComponent<EmptyAppTrackingTransparencyScript>();
}

void HBRLAppleAppTrackingComplianceService::Destroy() {
    if (_script) _script->Object().Destroy();
}

IAppTrackingTransparencyScript& HBRLAppleAppTrackingComplianceService::Script() const {
    if (_script && _script->IsInitialized()) return *_script;
    throw Engine::InvalidOperation(
        "Must initialize controller first using Init(callback) method. Wait for initialization callback to ensure the "
        "controller is ready");
}

bool HBRLAppleAppTrackingComplianceService::IsSupported() const { return Script().IsSupported(); }

AppTrackingAuthorizationStatus HBRLAppleAppTrackingComplianceService::TrackingAuthorizationStatus() const {
    // With the empty script this gives NotDetermined, although that script itself would say
    // Authorized.
    return IsInUse() ? Script().TrackingAuthorizationStatus() : AppTrackingAuthorizationStatus::NotDetermined;
}

void HBRLAppleAppTrackingComplianceService::RequestTrackingAuthorization(
    Engine::Callback<void(AppTrackingAuthorizationStatus)> responseCallback) {
    if (IsInUse()) Script().RequestTrackingAuthorization(std::move(responseCallback));
    else responseCallback(AppTrackingAuthorizationStatus::NotDetermined);
}

void HBRLAppleAppTrackingComplianceService::OpenTrackingPreferences() {
    if (IsInUse()) Script().OpenTrackingPreferences();
}

}  // namespace ZazaVediv::Framework
