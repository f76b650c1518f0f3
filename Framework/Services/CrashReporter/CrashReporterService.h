#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

struct ICrashReporterAdapterOptions;

// A crash leaves the file "crash_report" in the player's data folder, and the service writes it to the log at its next
// start. The adapters that the configuration names decide what it contains.
class CrashReporterService : public AbstractService, public ICrashReporterService {
  public:
    CrashReporterService();

    void Awake() override;
    void Start() override;

    void SetUserId(const std::string& userId) override;
    void AddMetadata(const std::string& key, const Metadata& value) override;
    void AddMetadata(const std::string& key, MetadataCallback metadataCallback) override;
    void RemoveMetadata(const std::string& key) override;
    void RecordException(const std::exception& e, const Metadata& metadata,
                         const std::optional<std::string>& contextName) override;
    void RecordLog(const std::string& message) override;
    void SetQid(const std::string& qid) override;
    bool IsInitialized() const override;

    // From now on crashes leave reports. They wait for the service, which starts once the player has answered the first
    // questions, and nobody else sees them.
    static void WriteReports();
    static void RemoveReports();

  private:
    void AddAdapter(const ICrashReporterAdapterOptions& options);

    ServiceDependency<IUserService> _userService{this};
    bool _detectsCrashes = false;
};

}  // namespace ZazaVediv::Framework
