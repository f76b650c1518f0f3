#pragma once

#include <string>

#include "Ads/Engine/NativeBridge.h"

namespace Tarvo::Ads {

// What the SDK may know about the player to choose ads. Copies share one native object; a default-constructed one has
// none, and setting its values does nothing. An empty text clears a value.
class UserContext {
  public:
    UserContext() = default;
    static UserContext Create();

    void SetPlayerId(const std::string& playerId) const;
    void SetAppNetworkUserId(const std::string& id) const;
    void SetUserAuthInfo(const std::string& snId, const std::string& snQid, const std::string& snAuthToken) const;
    void SetFacebookInfo(const std::string& facebookId, const std::string& token) const;
    void SetVmtInfo(const std::string& id, const std::string& token) const;
    void SetQLiveInfo(const std::string& id, const std::string& token) const;

    void AddCustomTargetingParameter(const std::string& key, const std::string& value) const;
    void RemoveCustomTargetingParameter(const std::string& key) const;
    void RemoveAllCustomTargetingParameters() const;

    const NativeHandle& Handle() const { return _handle; }

  private:
    NativeHandle _handle;
};

}  // namespace Tarvo::Ads
