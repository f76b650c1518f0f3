#pragma once

#include <map>
#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// Values that the studio keeps on its server and may change while the game is out.
class KVStoreService : public AbstractService, public IService {
  public:
    using KVStoreData = std::optional<std::map<std::string, Engine::JsonText>>;
    enum ErrorCode { NamespaceOrKeyNotFound = 10000001, ValueNotFound = 10000002 };

    // Exactly one of the two is called, once. The error code is the server's, or 10000 when it gave none.
    void GetValueForNamespaceKeyPair(const std::string& contextNamespace, const std::string& variantKey,
                                     const std::string& key, Engine::Callback<void(const KVStoreData&)> successCallback,
                                     Engine::Callback<void(int errorCode)> errorCallback);

  private:
    ServiceDependency<IUserService> _userService{this};
};

}  // namespace ZazaVediv::Framework
