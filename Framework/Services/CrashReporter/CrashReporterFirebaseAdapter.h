#pragma once

#include <map>

#include "Engine/Core/Trackable.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/CrashReporter/CrashReporterOptions.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"

namespace ZazaVediv::Framework {

// The other vendor. Until his kit is ready he hears nothing, but for the player's id, which is kept for him.
class CrashReporterFirebaseAdapter : public ICrashReporterAdapter,
                                     public Engine::Trackable,
                                     Logs<CrashReporterFirebaseAdapter> {
  public:
    explicit CrashReporterFirebaseAdapter(CrashReporterFirebaseAdapterOptions options) : _options(std::move(options)) {}

    void Initialize() override;
    bool IsInitialized() const override { return _isReady; }

    void SetUserId(const std::string& userId) override;
    void AddMetadata(const std::string& key, const Metadata& value) override;
    // This vendor calls nobody back for metadata.
    void AddMetadata(const std::string&, MetadataCallback) override {}
    void RemoveMetadata(const std::string&) override {}
    void RecordException(const std::exception& e, const Metadata& metadata,
                         const std::optional<std::string>& contextName) override;
    void RecordLog(const std::string& message) override;
    void SetQid(const std::string& qid) override { AddMetadata("", {{"QID", qid}}); }

  private:
    void OnReady();
    // Whether he may be told anything.
    bool IsListening() const;

    const CrashReporterFirebaseAdapterOptions _options;
    std::string _userId;
    std::map<std::string, std::string> _customKeys;
    bool _isReady = false;
};

}  // namespace ZazaVediv::Framework
