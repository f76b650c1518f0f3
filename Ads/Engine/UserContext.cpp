/*
 * Hands the player's data to the SDK's native user context, by method name. Create makes the one
 * native object that copies then share, which is why the setters can be const: they change that
 * object, not the handle.
 */
#include "Ads/Engine/UserContext.h"

namespace Tarvo::Ads {

UserContext UserContext::Create() {
    UserContext context;
    context._handle = NativeBridge::Construct("com.tarvo.sdk.mobileads.config.UserContext");
    return context;
}

void UserContext::SetPlayerId(const std::string& playerId) const {
    NativeBridge::Call(_handle, "setPlayerId", {TextOrNull(playerId)});
}

void UserContext::SetAppNetworkUserId(const std::string& id) const {
    NativeBridge::Call(_handle, "setAppNetworkUserId", {TextOrNull(id)});
}

void UserContext::SetUserAuthInfo(const std::string& snId, const std::string& snQid,
                                  const std::string& snAuthToken) const {
    // One call for all three values; the bridge hides them from OnCall by this method's name.
    NativeBridge::Call(_handle, "setUserAuthInfo", {TextOrNull(snId), TextOrNull(snQid), TextOrNull(snAuthToken)});
}

void UserContext::SetFacebookInfo(const std::string& facebookId, const std::string& token) const {
    // Two calls, so that OnCall can show the ID while the method ending in Token hides its
    // argument.
    NativeBridge::Call(_handle, "setFacebookId", {TextOrNull(facebookId)});
    NativeBridge::Call(_handle, "setFacebookToken", {TextOrNull(token)});
}

void UserContext::SetVmtInfo(const std::string& id, const std::string& token) const {
    NativeBridge::Call(_handle, "setVtmId", {TextOrNull(id)});
    NativeBridge::Call(_handle, "setVtmToken", {TextOrNull(token)});
}

void UserContext::SetQLiveInfo(const std::string& id, const std::string& token) const {
    NativeBridge::Call(_handle, "setQLiveId", {TextOrNull(id)});
    NativeBridge::Call(_handle, "setQLiveToken", {TextOrNull(token)});
}

void UserContext::AddCustomTargetingParameter(const std::string& key, const std::string& value) const {
    // The context is a mere argument of a static call, so the bridge does not skip the call for a
    // missing handle as Call does; hence the check here. Key and value go as they are, even when
    // empty.
    if (_handle) NativeBridge::CallStatic("addCustomTargetingParameterToUserContext", {_handle, key, value});
}

void UserContext::RemoveCustomTargetingParameter(const std::string& key) const {
    NativeBridge::Call(_handle, "removeCustomTargetingParameter", {key});
}

void UserContext::RemoveAllCustomTargetingParameters() const {
    NativeBridge::Call(_handle, "removeAllCustomTargetingParameters");
}

}  // namespace Tarvo::Ads
