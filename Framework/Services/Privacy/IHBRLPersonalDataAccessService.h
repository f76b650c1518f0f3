#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/Privacy/DataAccessLinks.h"
#include "Framework/Services/Privacy/PersonalDataAccessProvider.h"

namespace ZazaVediv::Framework {

// Gives out the ids of the device, by key.
class IHBRLPersonalDataAccessService : public IService {
  public:
    // Every provider is ready or has given up. May come while the service starts.
    Engine::Event<> OnServiceInitialized;

    DataAccessLinks DataLinks() const { return {}; }
    // Nothing for an unknown key and for an id that cannot be had.
    virtual std::optional<std::string> GetData(const std::string& dataKey) const = 0;

    virtual const PersonalDataAccessProvider* GetDataAccessProvider(const std::string& key) const = 0;
    bool HasDataAccessProvider(const std::string& key) const { return GetDataAccessProvider(key) != nullptr; }
    // The first provider of a key stays.
    virtual void AddDataAccessProvider(PersonalDataAccessProvider provider) = 0;
    virtual void RemoveDataAccessProvider(const std::string& key) = 0;
};

}  // namespace ZazaVediv::Framework
