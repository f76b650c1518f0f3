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
    // The name of a required option that is missing; empty when all are there.
    virtual std::string Missing() const = 0;
    // Whether a crash leaves a report.
    virtual bool DetectsCrashes() const { return true; }
};

struct CrashReporterBugsnagAdapterOptions : ICrashReporterAdapterOptions {
    explicit CrashReporterBugsnagAdapterOptions(std::string key) : apiKey(std::move(key)) {}
    std::string Missing() const override { return apiKey.empty() ? "ApiKey" : ""; }
    bool DetectsCrashes() const override { return autoNotify && autoDetectCrashes; }

    std::string apiKey;  // by which the vendor knows the program
    bool autoNotify = true;
    bool autoDetectCrashes = true;
    bool autoCaptureSessions = true;  // without sessions he takes no log lines
    int maximumBreadcrumbs = 50;
    std::string overrideMetaDataSection;  // goes before the names of what is told him
};

struct CrashReporterFirebaseAdapterOptions : ICrashReporterAdapterOptions {
    std::string Missing() const override {
        return deviceUniqueIdentifier.empty() ? "DeviceUniqueIdentifier is not set" : "";
    }

    bool DetectsCrashes() const override { return isEnableCollection; }

    bool isEnableCustomKeys = true;
    bool isEnableCollection = true;  // of anything at all
    bool isEnableLogs = true;
    bool isEnableCustomReporting = true;
    std::string deviceUniqueIdentifier = Engine::DeviceIdentity::Instance().deviceId.value_or("");
    std::string systemLanguage = Engine::Device::Instance().Language();
    std::string cultureName = ApplicationInfo::CurrentLocale();
    bool isEmulator = false;
    std::string androidDeviceInfo;
};

// Several adapters side by side.
struct CrashReporterMultiAdapterOptions : ICrashReporterAdapterOptions {
    std::string Missing() const override { return adapterOptions.empty() ? "Adapters cannot be null or empty" : ""; }

    std::vector<std::shared_ptr<ICrashReporterAdapterOptions>> adapterOptions;
};

}  // namespace ZazaVediv::Framework
