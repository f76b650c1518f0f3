/*
 * Plays the part of an ads SDK behind NativeBridge, with cards in place of ads. Calls by name come
 * in through CallStatic, which makes ads or finds the one in the first argument and passes it to
 * CallAd; news goes back as text messages. Full-screen ads must be loaded before they are shown,
 * and ShowCard keeps what is to be told afterwards in _afterCard until TellOfCard hands it out.
 * Banners and icons skip the loading and stand beside the game until hidden or destroyed. Hashes
 * from _lastHash tie messages to ads.
 */
#include "Ads/HouseSdk/HouseSdk.h"

#include <algorithm>
#include <set>
#include <utility>

#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/Credit.h"
#include "Ads/HouseSdk/AdBanner.h"
#include "Ads/HouseSdk/HudIcon.h"
#include "Engine/Core/Application.h"
#include "Engine/Core/Base64.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/NotedTime.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Twofold.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Platform/Settings.h"
#include "Engine/Records/Json.h"
#include "Engine/Scene/SceneObject.h"

namespace Tarvo::Ads::House {

using Engine::DateTime;
using Engine::EnumName;
using Engine::ToJson;
using Engine::Text::Format;

struct HouseSdk::Ad : NativeObject {
    // Goes one way: Load takes Empty to Loading, Deliver to Loaded, and Show or Destroy to Used,
    // from where nothing leads back, so one ad serves for one full-screen show.
    enum class State { Empty, Loading, Loaded, Used };

    AdType type{};
    std::string slot, surface, impression;
    State state = State::Empty;
    Engine::Ref<AdBanner> beside;  // the game

    // Such slots are filled whatever the behaviour says, wait for no pause and start none.
    bool IsForTests() const { return slot.starts_with("MOB_KPT_"); }
    // Both names begin alike, "OnRewardedAdLoaded".
    std::string Told(std::string_view moment) const { return "On" + EnumName(type) + std::string(moment); }
    // The parts of a message; those that a type does not have are not read.
    std::string Parts(const std::string& shownOn) const { return Format("{0}:{1}:{2}", hash, shownOn, impression); }
};

namespace {

constexpr const char* kLastReward = "house_ads_last_reward";

constexpr struct {
    std::string_view method;
    AdType type;
} kCreatingMethods[] = {
    {"createBannerView", AdType::BannerAd},
    {"createInterstitialAd", AdType::InterstitialAd},
    {"createPrestitialAd", AdType::PrestitialAd},
    {"createRewardedAd", AdType::RewardedAd},
    {"createCustomContentLoader", AdType::CustomContent},
    {"createDAPView", AdType::DynamicAdPlacement},
};

// What is made by name.
struct Attributes : NativeObject {
    std::set<std::string> keys;
};

// What can be done with an ad. Most types have a method of their own for it.
enum class AdAction { Load, LoadContent, IsLoaded, GetIcon, Show, ShowBeside, Hide, Destroy };
// Several names lead to one action, since the ad itself knows its type. A new method needs a row
// here, or CallAd ignores it.
constexpr struct {
    std::string_view method;
    AdAction action;
} kAdMethods[] = {
    {"precacheInterstitialAd", AdAction::Load},
    {"precachePrestitialAd", AdAction::Load},
    {"precacheRewardedAd", AdAction::Load},
    {"loadCustomContent", AdAction::LoadContent},

    {"isInterstitialAdAvailable", AdAction::IsLoaded},
    {"isPrestitialAdAvailable", AdAction::IsLoaded},
    {"isRewardedAdAvailable", AdAction::IsLoaded},
    {"getBrandedHudIcon", AdAction::GetIcon},

    {"showInterstitialAd", AdAction::Show},
    {"showIfAvailable", AdAction::Show},
    {"showRewardedAd", AdAction::Show},
    {"showBannerAd", AdAction::ShowBeside},
    {"showDAP", AdAction::ShowBeside},

    {"hide", AdAction::Hide},
    {"hideDAP", AdAction::Hide},
    {"destroyBannerAd", AdAction::Destroy},
    {"destroyInterstitialAd", AdAction::Destroy},
    {"destroyPrestitialAd", AdAction::Destroy},
    {"destroyRewardedAd", AdAction::Destroy},
    {"destroyCustomContentLoader", AdAction::Destroy},
    {"destroyDAP", AdAction::Destroy},
};

// Runs the action at once, within the call, when frames is 0 or less. Otherwise it counts down one
// frame at a time: 2 waits a frame, then 1 waits another, then it runs.
void AfterFrames(int frames, std::function<void()> action) {
    if (frames <= 0) return action();
    Engine::NextFrame([=] { AfterFrames(frames - 1, action); });
}

// The next one takes its time.
void NoteReward(const DateTime& utc) {
    Engine::PreferenceStore::Instance().SetString(kLastReward, utc.ToIso());
    // Saved at once, as the pause must also hold after a restart.
    Engine::PreferenceStore::Instance().Save();
}

template <class T>
T Argument(const NativeArguments& arguments, size_t index) {
    // An argument that was not passed reads as an empty string, 0 or a null handle, so the callers
    // need not count them.
    return index < arguments.size() ? NativeBridge::As<T>(arguments[index]) : T{};
}

}  // namespace

// Without this subscription, quitting while a card is up would lose its outcome.
HouseSdk::HouseSdk(const Behaviour& behaviour)
    : behaviour(behaviour), _quitting(Engine::Application::OnQuit.Subscribe(nullptr, [this] { TellOfCard(); })) {}

void HouseSdk::TellOfCard() {
    const Engine::TurnOfGame turn;
    // Emptied before the call, so that the outcome is told once: after a full view the end of the
    // interlude comes here again and finds nothing.
    if (const auto tell = std::exchange(_afterCard, nullptr)) tell();
    NativeBridge::DeliverMessages();
}

void HouseSdk::Load() { NativeBridge::Load(std::make_shared<HouseSdk>(Engine::Settings::Get<Behaviour>("ads"))); }

void HouseSdk::Send(const std::string& method, const std::string& text) const {
    AfterFrames(behaviour.framesLate, [=] { NativeBridge::SendMessage(method, text); });
}

NativeHandle HouseSdk::Construct(const std::string& className, const NativeArguments&) {
    const auto object = std::make_shared<Attributes>();
    object->className = className;
    object->hash = ++_lastHash;
    return object;
}

NativeValue HouseSdk::Call(NativeObject& object, std::string_view method, const NativeArguments& arguments) {
    auto& keys = dynamic_cast<Attributes&>(object).keys;
    const auto key = Argument<std::string>(arguments, 0);
    if (method == "addAttribute") keys.insert(key);
    if (method == "removeAttribute") keys.erase(key);
    if (method == "keyExists") return keys.contains(key);
    return {};
}

// Questions return at once. Commands such as start and pause run on to the end, where the lookup
// for an ad gives an empty value if the call carried none.
NativeValue HouseSdk::CallStatic(std::string_view method, const NativeArguments& arguments) {
    if (method == "start") {
        _isStarted = true;
        Send("OnMediatorSdkInitializationFinished", "gam:ready");
    }
    if (method == "pause" || method == "resume") _isPaused = method == "pause";
    if (method == "isStarted") return _isStarted;
    if (method == "isPaused") return _isPaused;
    if (method == "version") return std::string("house");
    if (method == "getLastBannerImpressionDetails") return _lastBanner;
    if (method == "getLastFullScreenImpressionDetails") return _lastFullScreen;
    if (method == "getPrivacyPolicy") return ToJson(TarvoPrivacyPolicy{});  // it asks for no consent, and knows of none
    if (method == "trackAndHandleClickedCustomContent") OpenContent(arguments);
    if (method == "validateCredit") Confirm(Argument<std::string>(arguments, 0));
    for (const auto& each : kCreatingMethods) {
        if (each.method == method) return Create(each.type, arguments);
    }
    const auto ad = std::dynamic_pointer_cast<Ad>(Argument<NativeHandle>(arguments, 0));
    return ad ? CallAd(ad, method, arguments) : NativeValue();
}

NativeValue HouseSdk::CallAd(const AdPointer& ad, std::string_view method, const NativeArguments& arguments) {
    const auto found = std::ranges::find(kAdMethods, method, [](const auto& each) { return each.method; });
    if (found == std::end(kAdMethods)) return {};
    switch (found->action) {
        case AdAction::Load: Load(ad); break;
        case AdAction::LoadContent:
            ad->slot = Argument<std::string>(arguments, 1);
            LoadContent(*ad);
            break;
        case AdAction::IsLoaded: return ad->state == Ad::State::Loaded;
        case AdAction::GetIcon: return ToJson(HudIcon());
        case AdAction::Show: Show(ad, Argument<std::string>(arguments, 1)); break;
        case AdAction::ShowBeside: ShowBeside(ad, arguments); break;
        // Used makes a Deliver that is still waiting give up; the fall through then removes the
        // strip, if there is one.
        case AdAction::Destroy: ad->state = Ad::State::Used; [[fallthrough]];
        case AdAction::Hide:
            if (ad->beside) ad->beside->Object().Parent()->Destroy();
            break;
    }
    return {};
}

HouseSdk::AdPointer HouseSdk::Create(AdType type, const NativeArguments& arguments) {
    const auto ad = std::make_shared<Ad>();
    ad->type = type;
    ad->slot = Argument<std::string>(arguments, 0);
    ad->surface = Argument<std::string>(arguments, 1);
    ad->hash = ++_lastHash;
    // Hash 7 gives house-7, and Confirm knows its own claims by that beginning.
    ad->impression = Format("house-{0}", ad->hash);
    // Icons have no load method in kAdMethods, so a filled one is announced as loaded as soon as
    // it is made.
    if (ad->type == AdType::DynamicAdPlacement && Fills(*ad)) {
        Send("OnDapIconLoaded", ad->Parts(ad->surface));
        Send("OnFullScreenAdLoaded", ad->Parts(ad->surface));
    }
    return ad;
}

bool HouseSdk::Fills(const Ad& ad) const {
    if (ad.IsForTests()) return true;
    switch (ad.type) {
        case AdType::BannerAd:
        case AdType::DynamicAdPlacement: return behaviour.fillsBanners;
        case AdType::RewardedAd: return behaviour.fillsRewarded;
        default: return behaviour.fillsInterstitials;
    }
}

void HouseSdk::Load(const AdPointer& ad) {
    // A second load is ignored. Without a fill the state stays Empty, so the game may try again.
    if (ad->state != Ad::State::Empty) return;
    if (!Fills(*ad)) return Send(ad->Told("FailedToLoad"), Format("{0}", ad->hash));
    ad->state = Ad::State::Loading;
    Engine::Routines::Start(*this, Deliver(ad));
}

Engine::Routine HouseSdk::Deliver(AdPointer ad) {
    // One frame more than the lateness, so that the answer does not come within the call that
    // asked, even at 0.
    co_await Engine::Wait::Frames(behaviour.framesLate + 1);
    while (ad->state == Ad::State::Loading && IsTooSoon(*ad)) co_await Engine::Wait::RealSeconds(1);
    if (ad->state != Ad::State::Loading) co_return;  // destroyed meanwhile
    // Set before the message goes out, so that a listener who asks for availability gets true.
    ad->state = Ad::State::Loaded;
    // Not through Send, which would add framesLate a second time.
    NativeBridge::SendMessage(ad->Told("Loaded"), Format("{0}:{1}", ad->hash, ad->impression));
}

// By the clock, so that the pause also passes while the program is closed.
bool HouseSdk::IsTooSoon(const Ad& ad) const {
    if (ad.type != AdType::RewardedAd || ad.IsForTests()) return false;
    const auto noted = DateTime::FromIso(Engine::PreferenceStore::Instance().GetString(kLastReward));
    if (!noted) return false;
    DateTime last = noted->ToUtc();
    // A note ahead of the clock, say after it was set back, would stretch the pause; the mended
    // time is stored for the next check.
    if (Engine::MendIfAhead(last)) NoteReward(last);
    // With 2 minutes and a reward at 12:00:00, 12:01:59 is too soon and 12:02:00 is not.
    return DateTime::UtcNow() - last < Engine::TimeSpan::Minutes(behaviour.pauseMinutes);
}

// All cards, as data.
void HouseSdk::LoadContent(const Ad& ad) {
    // Kept for OpenContent, whose click brings just the item and the address; a later load
    // replaces it.
    _content = Format("{0}|{1}", ad.hash, ad.slot);
    std::string text = _content;
    if (!Fills(ad)) return Send("OnCustomContentFailedToLoad", text + "|no fill");
    int item = 0;
    for (const CardContent& card : AdCard::Contents()) {
        // Hash 7 and slot menu give 7|menu, then |house-1:menu: and the card. Base64 keeps the
        // JSON's own colons and bars from being read as separators.
        text += Format("|house-{0}:{1}:{2}", ++item, ad.slot, Engine::ToBase64(ToJson(card)));
    }
    Send("OnCustomContentLoaded", text);
}

void HouseSdk::OpenContent(const NativeArguments& arguments) {
    const auto item = Argument<std::string>(arguments, 0), address = Argument<std::string>(arguments, 1);
    const std::string text = Format("{0}|{1}|{2}", _content, item, address);
    if (Engine::Desktop::OpenAddress(address)) Send("OnHandledClick", text);
    else Send("OnFailedHandleClick", text + "|nothing opens it");
}

// On false nothing is kept and afterwards is not called, so the caller has to send the failure.
bool HouseSdk::ShowCard(bool isRewarded, std::function<void(AdCard::Outcome)> afterwards) {
    if (behaviour.showing == Behaviour::Showing::Failure || Engine::Interlude::IsOn()) return false;
    // Shared by the card, which writes it, and _afterCard, which reads it later. If no card opens
    // it stays NotSeen, which the callback in Show reports as a failed display.
    const auto outcome = std::make_shared<AdCard::Outcome>(AdCard::Outcome::NotSeen);
    // The game pays beneath the card, before that says so: whatever ends the program then takes nothing away.
    const auto note = [this, outcome](AdCard::Outcome now) {
        *outcome = now;
        // LeftEarly is merely noted, because the card reports it at its start and a full view may
        // still follow.
        if (now == AdCard::Outcome::SeenToItsEnd) TellOfCard();
    };
    const auto show = [=, seconds = behaviour.cardSeconds](Engine::SceneObject& cover) {
        AdCard::Open(cover, seconds, isRewarded, note);
    };
    _afterCard = [outcome, afterwards = std::move(afterwards)] { afterwards(*outcome); };
    Engine::Interlude::Begin(show, [this] { TellOfCard(); });
    return true;
}

void HouseSdk::Show(const AdPointer& ad, const std::string& surface) {
    // From now on it is no longer there to be shown, so that a second tap finds none.
    const bool isThere = std::exchange(ad->state, Ad::State::Used) == Ad::State::Loaded;
    if (isThere && behaviour.showing == Behaviour::Showing::LowMemory) {
        return Send(ad->Told("FailedMemoryThreshold"), Format("{0}:show:{1}", ad->hash, surface));
    }
    const bool isRewarded = ad->type == AdType::RewardedAd;
    // Runs when the outcome is settled, not when the card appears, so Displayed and Dismissed come
    // one after the other. The copied pointer keeps the ad alive until then.
    const auto tell = [this, ad, surface, isRewarded](AdCard::Outcome outcome) {
        if (outcome == AdCard::Outcome::NotSeen) return Send(ad->Told("FailedToDisplay"), ad->Parts(surface));
        Send(ad->Told("Displayed"), ad->Parts(surface));
        ReportImpression(*ad);
        if (!isRewarded) return Send(ad->Told("Dismissed"), ad->Parts(surface));
        const bool isSeen = outcome == AdCard::Outcome::SeenToItsEnd;
        Send(ad->Told("Dismissed"), Format("{0}:{1}:{2}:{3}", ad->hash, isSeen ? 1 : 0, surface, ad->impression));
        if (!isSeen) return;
        if (!ad->IsForTests()) NoteReward(DateTime::UtcNow());
        Credit credit;
        credit.impressionId = ad->impression;
        credit.slotName = ad->slot;
        credit.surfaceName = surface;
        Send("OnCreditAvailable", ToJson(credit));
    };
    if (!isThere || !ShowCard(isRewarded, tell)) Send(ad->Told("FailedToDisplay"), ad->Parts(surface));
}

// Banners and icons.
void HouseSdk::ShowBeside(const AdPointer& ad, const NativeArguments& arguments) {
    const bool isIcon = ad->type == AdType::DynamicAdPlacement;
    if (!Fills(*ad)) {
        return Send(isIcon ? "OnDAPIconFailedToDisplay" : "OnBannerAdFailedToDisplay", ad->Parts(ad->surface));
    }
    // Showing again replaces the strip, which is how a new place takes effect.
    if (ad->beside) ad->beside->Object().Parent()->Destroy();
    const auto pixels = [&](size_t index) { return static_cast<float>(Argument<int32_t>(arguments, index)); };
    // The arguments count from the top, Rect from the bottom: on a screen 1920 high, top 1344 and
    // height 100 give 576 here and a lower edge at 476.
    const float top = static_cast<float>(Engine::Device::Instance().screenHeight) - pixels(2);
    const auto clicked = [this, ad, isIcon] {
        if (isIcon) OpenIcon(ad);
        else Send("OnBannerAdClicked", ad->Parts({}));
    };
    ad->beside = AdBanner::Open({pixels(1), top - pixels(4), pixels(3), pixels(4)}, clicked);
    Send(isIcon ? "OnDAPIconDisplayed" : "OnBannerAdDisplayed", ad->Parts(ad->surface));
    ReportImpression(*ad);
}

void HouseSdk::OpenIcon(const AdPointer& ad) {
    Send("OnDAPIconClicked", ad->Parts(ad->surface));
    const auto tell = [this, ad](AdCard::Outcome outcome) {
        const bool isSeen = outcome == AdCard::Outcome::SeenToItsEnd;
        Send("OnFullScreenAdDisplayed", ad->Parts(ad->surface));
        // The flag comes last here, after the surface, as in 7:lobby:1; a rewarded ad sends
        // 7:1:lobby:house-7.
        Send("OnFullScreenAdDismissed", Format("{0}:{1}:{2}", ad->hash, ad->surface, isSeen ? 1 : 0));
    };
    if (!ShowCard(true, tell)) Send("OnFullScreenAdFailedToDisplay", ad->Parts(ad->surface));
}

// Nobody pays for it.
void HouseSdk::ReportImpression(const Ad& ad) {
    const bool isBeside = ad.type == AdType::BannerAd || ad.type == AdType::DynamicAdPlacement;
    // Goes into the outer record as a string, not as a nested object, so a reader has to parse
    // twice.
    const std::string details = ToJson(AdImpressionDetails{.impressionId = ad.impression,
                                                           .slotName = ad.slot,
                                                           .slotType = isBeside ? "banner" : EnumName(ad.type),
                                                           .network = "house"});
    (isBeside ? _lastBanner : _lastFullScreen) = details;
    const std::string revenue = ToJson(AdRevenueDetails{.revenue = 0, .currencyType = "USD"});
    Send("OnDidTrackImpressionData",
         ToJson(Engine::OrderedMap<std::string>{{"impressionDetails", details}, {"revenueDetails", revenue}}));
}

// Claims of its own are good.
void HouseSdk::Confirm(const std::string& impression) const {
    // Other claims get no answer at all.
    if (!impression.starts_with("house-")) return;
    Send("OnValidationSuccess",
         Format(R"({{"impressionId":"{0}","reward":{{"type":"view","value":"1"}}}})", impression));
}

}  // namespace Tarvo::Ads::House
