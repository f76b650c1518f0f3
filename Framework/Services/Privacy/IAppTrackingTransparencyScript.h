#pragma once

#include "Engine/Core/Callback.h"
#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Framework/Services/Privacy/AppTrackingAuthorizationStatus.h"

namespace ZazaVediv::Framework {

// What a platform that asks its users about tracking offers. It is ready once the engine has started it.
class IAppTrackingTransparencyScript : public Engine::Component {
  public:
    Engine::Event<> OnInitialized;
    bool IsInitialized() const { return _isInitialized; }

    virtual bool IsSupported() const = 0;
    virtual AppTrackingAuthorizationStatus TrackingAuthorizationStatus() const = 0;
    virtual void RequestTrackingAuthorization(
        Engine::Callback<void(AppTrackingAuthorizationStatus)> responseCallback) = 0;
    // Opens the system's settings for this program.
    virtual void OpenTrackingPreferences() = 0;

  protected:
    void OnStart() override {
        _isInitialized = true;
        OnInitialized.Raise();
    }

  private:
    bool _isInitialized = false;
};

// For platforms that do not ask.
class EmptyAppTrackingTransparencyScript : public IAppTrackingTransparencyScript {
  public:
    bool IsSupported() const override { return false; }
    AppTrackingAuthorizationStatus TrackingAuthorizationStatus() const override {
        return AppTrackingAuthorizationStatus::Authorized;
    }
    void RequestTrackingAuthorization(
        Engine::Callback<void(AppTrackingAuthorizationStatus)> responseCallback) override {
        responseCallback(AppTrackingAuthorizationStatus::Authorized);
    }
    void OpenTrackingPreferences() override {}
};

}  // namespace ZazaVediv::Framework
