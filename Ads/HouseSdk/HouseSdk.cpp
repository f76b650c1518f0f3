#include "Ads/HouseSdk/HouseSdk.h"

#include <utility>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Core/Text.h"
#include "Engine/Loop/Application.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Platform/Settings.h"

namespace Tarvo::Ads::House {

using ::Engine::Text::Format;
using namespace Engine;

struct HouseSdk::Ad : NativeObject {
    enum class State { Empty, Loading, Loaded, Used };

    std::string kind;  // "RewardedAd"
    std::string impression;
    State state = State::Empty;

    bool IsRewarded() const { return kind == "RewardedAd"; }
    // The parts of a message: rewarded ads name the view as well.
    std::string Parts(const std::string& surface) const {
        return IsRewarded() ? Format("{0}:{1}:{2}", hash, surface, impression) : Format("{0}:{1}", hash, surface);
    }
};

namespace {

void AfterFrames(int frames, std::function<void()> action) {
    if (frames <= 0) return action();
    ::Engine::NextFrame([=] { AfterFrames(frames - 1, action); });
}

}  // namespace

void HouseSdk::Load() { NativeBridge::Load(std::make_shared<HouseSdk>(::Engine::Settings::Get<Behaviour>("ads"))); }

void HouseSdk::Send(const std::string& method, const std::string& text) const {
    AfterFrames(behaviour.framesLate, [=] { NativeBridge::SendMessage(method, text); });
}

NativeHandle HouseSdk::Construct(const std::string& className, const NativeArguments&) {
    const auto object = std::make_shared<NativeObject>();
    object->className = className;
    object->hash = ++_lastHash;
    return object;
}

NativeValue HouseSdk::CallStatic(std::string_view method, const NativeArguments& arguments) {
    if (method == "start") Send("OnMediatorSdkInitializationFinished", "gam:ready");
    if (method.starts_with("create") && method.ends_with("Ad")) return Create(std::string(method.substr(6)));
    if (method == "createBannerView") return Create("BannerAd");

    const auto ad =
        arguments.empty() ? nullptr : std::dynamic_pointer_cast<Ad>(NativeBridge::As<NativeHandle>(arguments[0]));
    if (!ad) return {};
    if (method.starts_with("is")) return ad->state == Ad::State::Loaded;
    if (method.starts_with("precache")) Load(ad);
    if (method == "showBannerAd") Send("OnBannerAdFailedToDisplay", Format("{0}", ad->hash));
    else if (method.starts_with("show")) Show(ad, NativeBridge::As<std::string>(arguments.at(1)));
    if (method.starts_with("destroy")) ad->state = Ad::State::Used;
    return {};
}

std::shared_ptr<HouseSdk::Ad> HouseSdk::Create(const std::string& kind) {
    const auto ad = std::make_shared<Ad>();
    ad->kind = kind;
    ad->hash = ++_lastHash;
    ad->impression = Format("house-{0}", ad->hash);
    return ad;
}

void HouseSdk::Load(const std::shared_ptr<Ad>& ad) {
    if (ad->state != Ad::State::Empty) return;
    if (!(ad->IsRewarded() ? behaviour.fillsRewarded : behaviour.fillsInterstitials)) {
        return Send("On" + ad->kind + "FailedToLoad", Format("{0}", ad->hash));
    }
    ad->state = Ad::State::Loading;
    AfterFrames(behaviour.framesLate + 1, [ad] {
        if (ad->state != Ad::State::Loading) return;  // destroyed meanwhile
        ad->state = Ad::State::Loaded;
        NativeBridge::SendMessage("On" + ad->kind + "Loaded", Format("{0}:{1}", ad->hash, ad->impression));
    });
}

void HouseSdk::Show(const std::shared_ptr<Ad>& ad, const std::string& surface) {
    const std::string told = "On" + ad->kind;
    // From now on it is no longer there to be shown, so that a second tap finds none.
    const bool isThere = std::exchange(ad->state, Ad::State::Used) == Ad::State::Loaded;
    if (isThere && behaviour.showing == Behaviour::Showing::LowMemory) {
        return Send(told + "FailedMemoryThreshold", Format("{0}:show:{1}", ad->hash, surface));
    }
    if (!isThere || behaviour.showing == Behaviour::Showing::Failure || ::Engine::Interlude::IsOn()) {
        return Send(told + "FailedToDisplay", ad->Parts(surface));
    }
    const auto outcome = std::make_shared<AdCard::Outcome>(AdCard::Outcome::NotSeen);
    const auto tell = [this, ad, surface, told, outcome] {
        if (*outcome == AdCard::Outcome::NotSeen) return Send(told + "FailedToDisplay", ad->Parts(surface));
        Send(told + "Displayed", ad->Parts(surface));
        const bool isSeen = *outcome == AdCard::Outcome::SeenToItsEnd;
        Send(told + "Dismissed", ad->IsRewarded()
                                     ? Format("{0}:{1}:{2}:{3}", ad->hash, isSeen ? 1 : 0, surface, ad->impression)
                                     : ad->Parts(surface));
    };
    const auto show = [seconds = behaviour.cardSeconds, isRewarded = ad->IsRewarded(),
                       outcome](::Engine::SceneObject& cover) { AdCard::Open(cover, seconds, isRewarded, outcome); };
    ::Engine::Interlude::Begin(show, tell);
}

}  // namespace Tarvo::Ads::House
