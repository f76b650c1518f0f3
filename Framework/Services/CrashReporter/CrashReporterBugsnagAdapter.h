/*
 * Declares a crash reporter adapter that takes metadata as fixed texts and as callbacks, and keeps
 * both kinds in one map so that all of it can be asked anew.
 */
#pragma once

#include <map>

#include "Engine/Core/Trackable.h"
#include "Framework/Services/CrashReporter/CrashReporterOptions.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"

namespace ZazaVediv::Framework {

// The vendor whom the game uses. He takes log lines from the first session on, which begins a frame after the start.
class CrashReporterBugsnagAdapter : public ICrashReporterAdapter, public Engine::Trackable {
  public:
    explicit CrashReporterBugsnagAdapter(CrashReporterBugsnagAdapterOptions options) : _options(std::move(options)) {}

    void Initialize() override;
    bool IsInitialized() const override { return _isInitialized; }

    void SetUserId(const std::string& userId) override;
    void AddMetadata(const std::string& key, const Metadata& value) override;
    void AddMetadata(const std::string& key, MetadataCallback metadataCallback) override;
    void RemoveMetadata(const std::string& key) override;
    void RecordException(const std::exception& e, const Metadata& metadata,
                         const std::optional<std::string>& contextName) override;
    void RecordLog(const std::string& message) override;
    void SetQid(const std::string& qid) override;

  private:
    void Describe(const std::string& name, const std::string& value) const;

    const CrashReporterBugsnagAdapterOptions _options;
    // By name without the overriding section, which Describe puts in front. A fixed text is held
    // as a callback that returns it, and a new entry replaces the old one of the same name.
    std::map<std::string, MetadataCallback> _delegateCallbacks;
    // Set a frame after Initialize, and only if autoCaptureSessions is on.
    bool _isInitialized = false;
};

}  // namespace ZazaVediv::Framework
