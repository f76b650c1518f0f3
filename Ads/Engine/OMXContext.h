#pragma once

#include <string>

#include "Ads/Engine/NativeBridge.h"

namespace Tarvo::Ads {

// What the maker's experiments with ads may know of the game, as attributes of the SDK's own.
class OMXContext {
  public:
    void AddAttribute(const std::string& key, const std::string& value) {
        NativeBridge::Call(_handle, "addAttribute", {key, value});
    }
    void RemoveAttribute(const std::string& key) { NativeBridge::Call(_handle, "removeAttribute", {key}); }
    bool KeyExists(const std::string& key) const {
        return NativeBridge::As<bool>(NativeBridge::Call(_handle, "keyExists", {key}));
    }

    const NativeHandle& Handle() const { return _handle; }

  private:
    const NativeHandle _handle = NativeBridge::Construct("com.tarvo.sdk.mobileads.config.OMXContext");
};

}  // namespace Tarvo::Ads
