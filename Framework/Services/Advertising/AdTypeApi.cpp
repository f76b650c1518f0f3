/*
 * Loads, shows and destroys the advertisements of one type and switches between its slots. The
 * service names the slot to act on, and the manager does the work for it. A slot that is switched
 * away from is not destroyed at once but put on a list, which the next Precache, Show or Destroy
 * works off before its own task. How a view went comes back through OnMoment, where
 * ShowIfAvailable waits for its end.
 */
#include "Framework/Services/Advertising/AdTypeApi.h"

#include <algorithm>
#include <utility>

#include "Ads/Engine/NativeAd.h"
#include "Ads/Engine/QADEManager.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Network/FetchPicture.h"
#include "Framework/Services/Advertising/AdvertisingService.h"

namespace ZazaVediv::Framework {

Tarvo::Ads::QADEManager& AdTypeApi::Manager() const { return _service.Manager(); }

// Common start of Precache, Show and Destroy. The scheduled slots are cleared first, even if no
// slot is found afterwards. An empty result tells the caller to stop.
std::optional<std::string> AdTypeApi::Begin(std::string_view doing) {
    DestroyScheduledAdSlots();
    auto slot = _service.FindSlot(_type);
    if (slot) Log().Debug("[{0}] {1} Ad '{2}' with Standard API.", Engine::EnumName(_type), doing, *slot);
    return slot;
}

bool AdTypeApi::Exists() const {
    const auto slot = _service.FindSlot(_type);
    return slot && Manager().Exists(_type, *slot);
}

bool AdTypeApi::IsAvailable() const {
    const auto slot = _service.FindSlot(_type);
    return slot && Manager().IsAvailable(_type, *slot);
}

void AdTypeApi::Precache() {
    const auto slot = Begin("Precaching");
    if (!slot) return;
    AdNews::LeaveBreadcrumb(_type, "Precache");
    Manager().Precache(_type, *slot);
}

void AdTypeApi::Show(const std::string& surfaceName) {
    const auto slot = Begin("Showing");
    if (!slot) return;
    // Asked only for the breadcrumb: the manager is told to show the ad either way.
    const bool isAvailable = Manager().IsAvailable(_type, *slot);
    AdNews::LeaveBreadcrumb(_type, "Show", isAvailable ? ", Available: True" : ", Available: False");
    Manager().Show(_type, *slot, surfaceName);
}

void AdTypeApi::Destroy() {
    if (const auto slot = Begin("Destroying")) DestroyAdOf(*slot);
}

// Takes the slot as a parameter because scheduled slots are usually no longer the current one.
// Destroy and the clean-up both come through here, so both leave a breadcrumb.
void AdTypeApi::DestroyAdOf(const std::string& slot) {
    AdNews::LeaveBreadcrumb(_type, "Destroy");
    Manager().Destroy(_type, slot);
}

// The result says whether a view was started, not how it went. onFinalize hears that: false with
// no arguments at once if nothing is available, otherwise true after a dismissal and false after a
// failed view. The pointer leads to the arguments of the event, so copy what is needed after the
// call.
bool AdTypeApi::ShowIfAvailable(const std::string& surfaceName, Finalize onFinalize) {
    if (!IsAvailable()) {
        onFinalize(false, nullptr);
        return false;
    }
    // One at a time: whoever waits for a view that never told of its end is not paid for the next one.
    _showing = OnMoment.Subscribe(this, [this, onFinalize = std::move(onFinalize)](AdMoment moment, const auto& args) {
        // A failed load is not the end of this view and must not finish it.
        if (!AdNews::IsEnd(moment) || moment == AdMoment::FailedToLoad) return;
        // Leave before calling back: onFinalize may start another view, and leaving afterwards
        // would then drop the new subscription held in _showing.
        _showing.Leave();
        onFinalize(moment == AdMoment::Dismissed, &args);
    });
    // Comes after subscribing, so that an end reported from within Show is heard as well.
    Show(surfaceName);
    return true;
}

// Availability is asked again after Precache. Unless the ad becomes available within that call,
// onFinalize gets false now and the loaded ad serves a later call.
bool AdTypeApi::ShowIfAvailableOrPrecache(const std::string& surfaceName, Finalize onFinalize) {
    if (!IsAvailable()) Precache();
    return ShowIfAvailable(surfaceName, std::move(onFinalize));
}

// Slots

void AdTypeApi::ScheduleToDestroy(const std::optional<std::string>& before, const std::string& now) {
    // A slot that comes back into use must not be destroyed. Switching from A to B schedules A;
    // switching back takes A off the list and schedules B.
    std::erase(_scheduledToDestroy, now);
    if (!before || before == now || std::ranges::count(_scheduledToDestroy, *before) > 0) return;
    Log().Debug("Scheduling AdSlot to Destroy later: '{0}'", *before);
    _scheduledToDestroy.push_back(*before);
}

void AdTypeApi::DestroyScheduledAdSlots() {
    // The list is emptied before the check below, so without a running engine the names are
    // dropped and not kept for the next one.
    const std::vector<std::string> slots = std::exchange(_scheduledToDestroy, {});
    if (!_service.IsInitialized()) return;  // their ads have gone with the engine
    for (const std::string& slot : slots) {
        Log().Debug("Executing scheduled destroy process for adSlot '{0}'", slot);
        DestroyAdOf(slot);
    }
}

bool AdTypeApi::NextAdSlot(std::optional<AdSlotPickBehavior> behavior, const std::string& group) {
    if (!_service.CanUse(_type)) return false;
    const AdSlotPickBehavior picking = behavior.value_or(_service.PickBehavior());
    // This behavior gives the same slot each time, so it is refused before anything changes.
    if (picking == AdSlotPickBehavior::AlwaysFirst) {
        Log().Warn(
            "Cannot execute NextAdSlot because Picking Behavior '{0}' is static. It should have been provide "
            "non-static "
            "picking behavior with a parameter or with a service configuration.",
            Engine::EnumName(picking));
        return false;
    }
    AdSlotRepository& slots = _service.Slots().InUse();
    // GetCurrent and not Get, which would pick a first slot only for Next to replace it, and use
    // up a turn when picking in order.
    const auto before = slots.GetCurrent(_type);
    if (!slots.Next(_type, picking, group)) {
        Log().Error("'{0}' AdType has not slots declared in '{1}' context.", Engine::EnumName(_type),
                    AdsContext::kName);
        return false;
    }
    const auto now = slots.GetCurrent(_type);
    // Next has succeeded, so there is a current slot to read. It may be the same as before, for
    // instance when the type has only one; then nothing is scheduled, and the result is still
    // true.
    ScheduleToDestroy(before, *now);
    Log().Debug("New AdSlot '{0}' activated for any Ad Process for AdType '{1}'", *now, Engine::EnumName(_type));
    return true;
}

bool AdTypeApi::SetActiveAdSlot(const std::string& slot) {
    if (!_service.CanUse(_type)) return false;
    if (slot.empty()) {
        Log().Error("AdSlot Value cannot be an Empty String or Null.");
        return false;
    }
    AdSlotManager& slots = _service.Slots();
    const bool isLive = slots.live.Exists(_type, slot);
    // A live slot wins over a test slot of the same name. Test slots are accepted only while the
    // service is ad hoc.
    if (!isLive && !(_service.IsAdhoc() && slots.test.Exists(_type, slot))) {
        Log().Debug("AdSlot '{0}' definition is not exists in Context. Cannot switch to it.", slot);
        return false;
    }
    const auto before = slots.InUse().GetCurrent(_type);
    // False also means that the slot was already in use and nothing had to change.
    if (before == slot) return false;
    ScheduleToDestroy(before, slot);
    // The previous slot has to be read before this line and the new one set after it, since InUse
    // follows the mode. Set earlier, the slot would be looked up in the wrong set and ignored. The
    // mode belongs to the shared manager, so it changes the set for the other types too.
    slots.SetTestMode(!isLive);
    slots.InUse().SetCurrent(_type, slot);
    return true;
}

// Pictures of offers

std::string AdTypeApi::GetOfferImageUrl() const {
    const auto slot = _service.FindSlot(_type);
    const auto* ad = slot ? Manager().Find(_type, *slot) : nullptr;
    return ad ? ad->OfferImageUrl() : "";
}

void AdTypeApi::GetOfferImage(Engine::Callback<void(const Engine::Sprite&)> onSuccess,
                              Engine::Callback<void(const std::string& error)> onFail) const {
    // Without a slot the method ends here, and neither callback runs.
    if (!_service.FindSlot(_type)) return;
    const std::string url = GetOfferImageUrl();
    // Captures copies, because the answer may come after this method has returned.
    const auto show = [=](std::optional<Engine::Pixels> picture, const std::string& error) {
        if (picture) return onSuccess(Engine::Sprite::Of(std::move(*picture), url));
        const std::string text = Engine::Text::Format("Retrieve Image URL '{0}'. Error: '{1}'", url, error);
        // The text is passed as an argument, so braces in the address or the error are not read as
        // placeholders.
        Log().Error("{0}", text);
        onFail(text);
    };
    Engine::FetchPicture(url, show);
}

}  // namespace ZazaVediv::Framework
