/*
 * Wraps a full-screen ad that lives in the SDK, and holds its native handle from creation until
 * Dispose. The methods put the type's name into a pattern to get the native method, and do nothing
 * once the handle is gone. A map of weak pointers lets Find get from a type and number back to the
 * living object.
 */
#include "Ads/Engine/FullScreenAd.h"

#include <map>
#include <utility>

#include "Engine/Core/EnumNames.h"

namespace Tarvo::Ads::Engine {
namespace {

// The living ads by type and number.
std::map<std::pair<AdType, int32_t>, std::weak_ptr<FullScreenAd>> living;

std::string NameFor(std::string_view method, AdType type) {
    // The leading colons are needed because this code is itself in a namespace called Engine,
    // which would be found first. "create{0}" with RewardedAd gives "createRewardedAd".
    return ::Engine::Text::Format(method, ::Engine::EnumName(type));
}

}  // namespace

std::shared_ptr<FullScreenAd> FullScreenAd::Create(AdType type, const std::string& slotName) {
    std::shared_ptr<FullScreenAd> ad(new FullScreenAd(type, slotName));
    // Without a handle the ad is still returned, but Find does not know it and its calls have no
    // effect.
    if (ad->_handle) living[{type, ad->_handle->hash}] = ad;
    return ad;
}

std::shared_ptr<FullScreenAd> FullScreenAd::Find(AdType type, int32_t hash) {
    const auto found = living.find({type, hash});
    // The map does not keep an ad alive, so an entry whose ad is gone gives nullptr as well.
    return found == living.end() ? nullptr : found->second.lock();
}

FullScreenAd::FullScreenAd(AdType type, const std::string& slotName)
    : _type(type),
      _slotName(slotName),
      _handle(NativeBridge::As<NativeHandle>(NativeBridge::CallStatic(NameFor("create{0}", type), {slotName}))) {}

void FullScreenAd::Dispose() {
    if (!_handle) return;
    // The native call and the map's key both need the handle, so it is cleared last. A second
    // Dispose then returns at once.
    Call("destroy{0}");
    living.erase({_type, _handle->hash});
    _handle = nullptr;
}

NativeValue FullScreenAd::Call(std::string_view method) const {
    return _handle ? NativeBridge::CallStatic(NameFor(method, _type), {_handle}) : NativeValue();
}

void FullScreenAd::Show(const std::string& surfaceName) {
    if (_handle) NativeBridge::CallStatic(NameFor("show{0}", _type), {_handle, surfaceName});
}

void FullScreenAd::Notify(std::string_view method, const std::string& surfaceName) {
    if (_handle) NativeBridge::CallStatic(method, {_handle, surfaceName});
}

void FullScreenAd::DidNotOfferAd() {
    if (_handle) NativeBridge::CallStatic("didNotOfferAd", {_handle});
}

}  // namespace Tarvo::Ads::Engine
