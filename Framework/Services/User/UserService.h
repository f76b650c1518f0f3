#pragma once

#include <string>

#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// Makes the installation's id at the first start and keeps it in the stored settings.
class UserService : public AbstractService, public IUserService {
  public:
    void Start() override;
    std::string GetUserId() override;
    bool IsFirstInstall() const override { return _isFirstInstall; }

    // Comes at every start, also when the id is the old one.
    Engine::Event<const std::string&> UserIdChange;

    // Whether the id is known to have been given to more than one installation.
    static bool IsUserIdInKnownDuplicateUserIdsMap(const std::string& userId);

  private:
    std::string GenerateHubbrillUserId() const;

    std::string _userId;
    bool _isFirstInstall = false;
    ServiceDependency<IPersistencyService> _persistencyService{this};
};

}  // namespace ZazaVediv::Framework
