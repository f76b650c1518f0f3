#pragma once

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/CrashReporter/ICrashReporterService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// A crash leaves the file "crash_report" in the player's data folder. The next start puts it into the log.
class CrashReporterService : public AbstractService, public ICrashReporterService {
  public:
    void Start() override;

    void SetUserId(const std::string& userId) override;
    void AddMetadata(const std::string& key, const Metadata& value) override;
    void RemoveMetadata(const std::string& key) override;
    void RecordException(const std::exception& e, const Metadata& metadata,
                         const std::optional<std::string>& contextName) override;
    void RecordLog(const std::string& message) override;
    bool IsInitialized() const override { return _isInitialized; }

    static void RemoveReports();

  private:
    void Describe() const;

    ServiceDependency<IUserService> _userService{this};
    Engine::OrderedMap<Metadata> _metadata;
    std::string _userId;
    bool _isInitialized = false;
};

}  // namespace ZazaVediv::Framework
