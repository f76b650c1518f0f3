/*
 * Drives ads of all types through one class, with a table that gives the SDK's method names for
 * each type. Create makes the native object and enters the ad in a map of weak pointers, where
 * Find looks it up by the number in a message. The other methods go through Call, which puts the
 * handle in front of the arguments and does nothing without a handle or a name. Dispose ends this:
 * it destroys the native object, and later calls no longer reach the SDK.
 */
#include "Ads/Engine/NativeAd.h"

#include <map>
#include <utility>

#include "Ads/Engine/NativeRecord.h"
#include "Engine/Core/EnumTable.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Ads {
namespace {

// The living ads by type and number.
std::map<std::pair<AdType, int32_t>, std::weak_ptr<NativeAd>> living;

// What the SDK calls the things that can be done with an ad. Not all types can do all.
struct Methods {
    // A name left out is empty, which Call takes to mean that the type cannot do this.
    std::string_view create, precache, isAvailable, show, hide, destroy;
};
// One row for each AdType, in the order of the enumerators. A new type needs its row at the same
// place.
constexpr Methods kMethods[] = {
    // BannerAd
    {.create = "createBannerView", .show = "showBannerAd", .hide = "hide", .destroy = "destroyBannerAd"},
    // InterstitialAd
    {.create = "createInterstitialAd",
     .precache = "precacheInterstitialAd",
     .isAvailable = "isInterstitialAdAvailable",
     .show = "showInterstitialAd",
     .destroy = "destroyInterstitialAd"},
    // PrestitialAd
    {.create = "createPrestitialAd",
     .precache = "precachePrestitialAd",
     .isAvailable = "isPrestitialAdAvailable",
     .show = "showIfAvailable",
     .destroy = "destroyPrestitialAd"},
    // RewardedAd
    {.create = "createRewardedAd",
     .precache = "precacheRewardedAd",
     .isAvailable = "isRewardedAdAvailable",
     .show = "showRewardedAd",
     .destroy = "destroyRewardedAd"},
    // CustomContent
    {.create = "createCustomContentLoader", .precache = "loadCustomContent", .destroy = "destroyCustomContentLoader"},
    // DynamicAdPlacement
    {.create = "createDAPView", .show = "showDAP", .hide = "hideDAP", .destroy = "destroyDAP"},
};
const Methods& MethodsOf(AdType type) { return Engine::RowOf(kMethods, type); }

NativeArguments CreationArguments(AdType type, const std::string& slotName, const std::string& surfaceName,
                                  const AdSize& largest) {
    // The native methods differ in what they take. A banner needs its size and a dynamic placement
    // its surface as well, while the loader of custom content learns its slot only in Precache.
    switch (type) {
        case AdType::BannerAd: return {slotName, largest.width, largest.height};
        case AdType::DynamicAdPlacement: return {slotName, surfaceName, largest.width, largest.height};
        case AdType::CustomContent: return {};
        default: return {slotName};
    }
}

}  // namespace

std::shared_ptr<NativeAd> NativeAd::Create(AdType type, const std::string& slotName, const std::string& surfaceName,
                                           const AdSize& largest) {
    const auto made =
        NativeBridge::CallStatic(MethodsOf(type).create, CreationArguments(type, slotName, surfaceName, largest));
    std::shared_ptr<NativeAd> ad(new NativeAd(type, slotName, NativeBridge::As<NativeHandle>(made)));
    // An ad that the SDK did not create is returned all the same, but it is not entered and its
    // methods have no effect.
    if (ad->_handle) living[{type, ad->_handle->hash}] = ad;
    return ad;
}

std::shared_ptr<NativeAd> NativeAd::Find(AdType type, std::string_view hash) {
    const auto number = Engine::Text::ToInteger(Engine::Text::Trim(hash));
    // A number beyond 32 bits is refused, not cut short: 4294967303 would otherwise become 7 and
    // find another ad. Text that is not a number finds nothing either.
    if (!number || *number != static_cast<int32_t>(*number)) return nullptr;
    const auto found = living.find({type, static_cast<int32_t>(*number)});
    // An entry does not keep its ad alive, so the result may be nullptr even for a number that is
    // in the map.
    return found == living.end() ? nullptr : found->second.lock();
}

NativeAd::NativeAd(AdType type, const std::string& slotName, NativeHandle handle)
    : _type(type), _slotName(slotName), _handle(std::move(handle)) {}

void NativeAd::Dispose() {
    if (!_handle) return;
    // Must come before the handle is cleared, as Call needs it. Clearing it also makes a second
    // Dispose harmless.
    Call(MethodsOf(_type).destroy);
    living.erase({_type, _handle->hash});
    _handle = nullptr;
}

NativeValue NativeAd::Call(std::string_view method, NativeArguments arguments) const {
    if (!_handle || method.empty()) return {};
    // The arguments are a copy of the caller's, so the handle can be put in first place here.
    // Callers must not pass it themselves.
    arguments.insert(arguments.begin(), _handle);
    return NativeBridge::CallStatic(method, arguments);
}

void NativeAd::Precache() {
    // Custom content names its slot here because its creation took no arguments. The other types
    // send just the handle, and those without a precache method send nothing.
    Call(MethodsOf(_type).precache, _type == AdType::CustomContent ? NativeArguments{_slotName} : NativeArguments());
}

bool NativeAd::IsAvailable() const { return NativeBridge::As<bool>(Call(MethodsOf(_type).isAvailable)); }

void NativeAd::Show(const std::string& surfaceName) {
    // What is sent depends on the type. Interstitial and rewarded ads pass the surface, and a
    // dynamic placement passes its rectangle. A prestitial ad sends the handle alone, and custom
    // content has no show method, so nothing happens.
    NativeArguments arguments;
    if (_type == AdType::InterstitialAd || _type == AdType::RewardedAd) arguments = {TextOrNull(surfaceName)};
    if (_type == AdType::DynamicAdPlacement) {
        Engine::Log::Plain("show DAP x {0} y {1} w {2} h {3}", _place.x, _place.y, _place.width, _place.height);
        arguments = {_place.x, _place.y, _place.width, _place.height};
    }
    if (_type == AdType::BannerAd) {
        Engine::Log::Plain("show Banner x {0} y {1} w {2} h {3} banner width {4} banner height {5}", _place.x, _place.y,
                           _place.width, _place.height, _place.bannerWidth, _place.bannerHeight);
        // A banner sends six numbers: the rectangle, and then the banner's own width and height.
        arguments = {_place.x, _place.y, _place.width, _place.height, _place.bannerWidth, _place.bannerHeight};
    }
    Call(MethodsOf(_type).show, arguments);
}

// Banners and dynamic placements have a method for this. For the other types the name is empty and
// the call is skipped.
void NativeAd::Hide() { Call(MethodsOf(_type).hide); }

void NativeAd::Notify(std::string_view method, const std::string& surfaceName) {
    // The method is the SDK's own name, passed on as it is and not looked up in the table, so the
    // caller must pick one that suits the type.
    Call(method, {TextOrNull(surfaceName)});
}

void NativeAd::DidNotOfferAd() { Call("didNotOfferAd"); }

std::string NativeAd::OfferImageUrl() const { return NativeBridge::As<std::string>(Call("getOfferImageURL")); }

std::optional<BrandedHudIcon> NativeAd::GetBrandedHudIcon() const {
    return ReadNativeRecord<BrandedHudIcon>(Call("getBrandedHudIcon"));
}

}  // namespace Tarvo::Ads
