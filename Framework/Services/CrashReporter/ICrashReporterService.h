#pragma once

#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// The vendors whom crash reports can go through.
enum class AdapterNames { Bugsnag, Firebase, MultiAdapter };

// Collects what the report of a crash or an exception should contain.
class ICrashReporter {
  public:
    using Metadata = Engine::OrderedMap<std::string>;
    using MetadataCallback = std::function<std::string()>;

    virtual ~ICrashReporter() = default;

    virtual void SetUserId(const std::string& userId) = 0;
    // Adds an entry to every later report.
    virtual void AddMetadata(const std::string& key, const Metadata& value) = 0;
    // Asked for each exception that is reported, and in every frame for the report of a crash, until the key is
    // removed.
    virtual void AddMetadata(const std::string& key, MetadataCallback metadataCallback) = 0;
    virtual void RemoveMetadata(const std::string& key) = 0;
    // Reports something that went wrong without ending the program.
    virtual void RecordException(const std::exception& e, const Metadata& metadata = {},
                                 const std::optional<std::string>& contextName = {}) = 0;
    // What happened, for the reports of later crashes.
    virtual void RecordLog(const std::string& message) = 0;
    // By which the maker's servers know the player.
    virtual void SetQid(const std::string& qid) = 0;
    virtual bool IsInitialized() const = 0;

    // Of the vendor who has become ready.
    Engine::Event<AdapterNames> OnAdapterInitialized;
};

// One vendor.
class ICrashReporterAdapter : public ICrashReporter {
  public:
    // It may take some frames until it is ready.
    virtual void Initialize() = 0;
};

// The reports stay on the player's machine.
class ICrashReporterService : public IService, public ICrashReporter {
  public:
    // The first adapter of a type, or nullptr.
    template <class Adapter>
    Adapter* GetAdapter() const {
        for (const auto& adapter : _adapters) {
            if (auto* found = dynamic_cast<Adapter*>(adapter.get())) return found;
        }
        return nullptr;
    }

  protected:
    std::vector<std::shared_ptr<ICrashReporterAdapter>> _adapters;
};

}  // namespace ZazaVediv::Framework
