/*
 * Holds the providers by key and the keys whose loaders have not answered yet; the service is
 * ready when that second list is empty.
 */
#pragma once

#include <map>
#include <vector>

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Privacy/IHBRLPersonalDataAccessService.h"

namespace ZazaVediv::Framework {

class HBRLPersonalDataAccessService : public AbstractService, public IHBRLPersonalDataAccessService {
  public:
    void Start() override;

    std::optional<std::string> GetData(const std::string& dataKey) const override;
    const PersonalDataAccessProvider* GetDataAccessProvider(const std::string& key) const override;
    void AddDataAccessProvider(PersonalDataAccessProvider provider) override;
    void RemoveDataAccessProvider(const std::string& key) override { _dataAccessProviders.erase(key); }

  private:
    void InitializeProviders();

    // Pointers from GetDataAccessProvider point into this map: adding others leaves them valid,
    // removing that key does not.
    std::map<std::string, PersonalDataAccessProvider> _dataAccessProviders;
    std::vector<std::string> _initializeProviderInProgressList;
};

}  // namespace ZazaVediv::Framework
