/*
 * Guards the platform's tracking script with two conditions: a switch fixed at construction and
 * the platform's own support. A subclass can supply another script through AddScript; the rest of
 * the class works with whichever script that gives.
 */
#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Ref.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Privacy/IHBRLAppleAppTrackingComplianceService.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Framework {

class IAppTrackingTransparencyScript;

class HBRLAppleAppTrackingComplianceService : public AbstractService, public IHBRLAppleAppTrackingComplianceService {
  public:
    explicit HBRLAppleAppTrackingComplianceService(bool enabled) : _enabled(enabled) {}

    void Start() override;
    void Destroy() override;

    bool IsInitialized() const override { return _isInitialized; }
    bool IsEnabled() const override { return _enabled; }
    bool IsSupported() const override;
    AppTrackingAuthorizationStatus TrackingAuthorizationStatus() const override;
    void RequestTrackingAuthorization(Engine::Callback<void(AppTrackingAuthorizationStatus)> responseCallback) override;
    void OpenTrackingPreferences() override;

  protected:
    // The platform's script, on an object of its own.
    virtual IAppTrackingTransparencyScript& AddScript(Engine::SceneObject& object) const;

  private:
    IAppTrackingTransparencyScript& Script() const;
    // The order matters: a disabled service stops at _enabled and does not reach Script(), which
    // throws before the script has started.
    bool IsInUse() const { return _enabled && IsSupported(); }

    const bool _enabled;
    bool _isInitialized = false;
    // Empty until Start, which Destroy and Script() check for.
    Engine::Ref<IAppTrackingTransparencyScript> _script;
};

}  // namespace ZazaVediv::Framework
