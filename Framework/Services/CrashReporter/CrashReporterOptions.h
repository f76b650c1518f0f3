#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Platform/Device.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Framework/Core/Information/ApplicationInfo.h"

namespace ZazaVediv::Framework {

// What an adapter has to know. The section "ctx/crashreporterservice" names the adapter and carries its options.
struct ICrashReporterAdapterOptions {
    virtual ~ICrashReporterAdapterOptions() = default;
    // The option that cannot be left out but was; empty when all is well.
    virtual std::string Missing() const = 0;
};

struct CrashReporterBugsnagAdapterOptions : ICrashReporterAdapterOptions {
    explicit CrashReporterBugsnagAdapterOptions(std::string key) : apiKey(std::move(key)) {}
    std::string Missing() const override { return apiKey.empty() ? "ApiKey" : ""; }

    std::string apiKey;  // by which the vendor knows the program
};

struct CrashReporterFirebaseAdapterOptions : ICrashReporterAdapterOptions {
    std::string Missing() const override {
        return deviceUniqueIdentifier.empty() ? "DeviceUniqueIdentifier is not set" : "";
    }

    bool isEnableCustomKeys = true;
    bool isEnableLogs = true;
    bool isEnableCustomReporting = true;
    std::string deviceUniqueIdentifier = Engine::DeviceIdentity::Current().deviceId.value_or("");
    std::string systemLanguage = Engine::Device::Current().Language();
    std::string cultureName = ApplicationInfo::CurrentLocale();
    bool isEmulator = false;
};

// Several adapters side by side.
struct CrashReporterMultiAdapterOptions : ICrashReporterAdapterOptions {
    std::string Missing() const override { return adapterOptions.empty() ? "Adapters cannot be null or empty" : ""; }

    std::vector<std::shared_ptr<ICrashReporterAdapterOptions>> adapterOptions;
};

}  // namespace ZazaVediv::Framework
