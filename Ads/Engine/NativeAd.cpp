#include "Ads/Engine/NativeAd.h"

#include <map>
#include <utility>

#include "Ads/Engine/BannerRectangle.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Ads::Engine {
namespace {

// The living ads by type and number.
std::map<std::pair<AdType, int32_t>, std::weak_ptr<NativeAd>> living;

constexpr int32_t kNoLimit = -1;

std::string NameFor(std::string_view method, AdType type) {
    return ::Engine::Text::Format(method, ::Engine::EnumName(type));
}

}  // namespace

std::shared_ptr<NativeAd> NativeAd::Create(AdType type, const std::string& slotName) {
    std::shared_ptr<NativeAd> ad(new NativeAd(type, slotName));
    if (ad->_handle) living[{type, ad->_handle->hash}] = ad;
    return ad;
}

std::shared_ptr<NativeAd> NativeAd::Find(AdType type, int32_t hash) {
    const auto found = living.find({type, hash});
    return found == living.end() ? nullptr : found->second.lock();
}

NativeAd::NativeAd(AdType type, const std::string& slotName)
    : _type(type),
      _slotName(slotName),
      _handle(NativeBridge::As<NativeHandle>(
          type == AdType::BannerAd ? NativeBridge::CallStatic("createBannerView", {slotName, kNoLimit, kNoLimit})
                                   : NativeBridge::CallStatic(NameFor("create{0}", type), {slotName}))) {}

void NativeAd::Dispose() {
    if (!_handle) return;
    Call("destroy{0}");
    living.erase({_type, _handle->hash});
    _handle = nullptr;
}

NativeValue NativeAd::Call(std::string_view method) const {
    return _handle ? NativeBridge::CallStatic(NameFor(method, _type), {_handle}) : NativeValue();
}

void NativeAd::Show(const std::string& surfaceName) {
    if (_handle) NativeBridge::CallStatic(NameFor("show{0}", _type), {_handle, surfaceName});
}

void NativeAd::ShowAt(const BannerRectangle& place) {
    if (!_handle) return;
    NativeBridge::CallStatic(
        "showBannerAd", {_handle, place.x, place.y, place.width, place.height, place.bannerWidth, place.bannerHeight});
}

void NativeAd::Hide() {
    if (_handle) NativeBridge::CallStatic("hide", {_handle});
}

void NativeAd::Notify(std::string_view method, const std::string& surfaceName) {
    if (_handle) NativeBridge::CallStatic(method, {_handle, surfaceName});
}

void NativeAd::DidNotOfferAd() {
    if (_handle) NativeBridge::CallStatic("didNotOfferAd", {_handle});
}

}  // namespace Tarvo::Ads::Engine
