/*
 * Answers when the program was installed, and hands attribution events to a provider. The provider
 * exists once Start has run with a bridge; before that, or without a bridge, events are dropped
 * silently and the caller is not told. Awake sets the first-run flag and Start loads the record,
 * so the getters depend on that order.
 */
#pragma once

#include <optional>

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Attribution/AppleSKANAttributionProvider.h"
#include "Framework/Services/Attribution/HBRLAppAttributionData.h"
#include "Framework/Services/Attribution/IHBRLAttributionService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

class HBRLAttributionService : public AbstractService, public IHBRLAttributionService {
  public:
    // The bridge is for platforms that tell ad networks a number.
    explicit HBRLAttributionService(std::optional<SkanBridge> skanBridge = std::nullopt)
        : _skanBridge(std::move(skanBridge)) {}

    void Awake() override;
    void Start() override;

    bool IsFirstInstallSession() const override { return _isFirstInstallSession; }
    int64_t GetFirstInstallTimestamp() const override {
        return _appAttributionData ? _appAttributionData->firstInstallTimestamp : -1;
    }
    void RegisterAttributionEvent(const std::string& eventKey, int eventValue) override {
        if (_provider) _provider->RegisterAttributionProviderEvent(eventKey, eventValue);
    }
    // The parameters are ignored: the provider gets the key alone.
    void SendAttributionEvent(const std::string& eventKey, const std::map<std::string, std::string>&) override {
        if (_provider) _provider->SendAttributionProviderEvent(eventKey);
    }

  private:
    void LoadInstall();

    ServiceDependency<IPersistencyService> _persistencyService{this};
    ServiceDependency<IUserService> _userService{this};
    std::optional<HBRLAppAttributionData> _appAttributionData;
    // Until Awake has run, this reads as if the player had been here before.
    bool _isFirstInstallSession = false;
    std::optional<SkanBridge> _skanBridge;
    // Declared after the bridge that it is built from, so it is destroyed first.
    std::optional<AppleSKANAttributionProvider> _provider;
};

}  // namespace ZazaVediv::Framework
