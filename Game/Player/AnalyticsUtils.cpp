/*
 * Turns what the player does into analytics events made of name and text pairs. The functions for
 * the single kinds gather their own fields and pass them to SendEvent, which appends the player's
 * present state and hands the list to the analytics service. Nothing is kept here between calls:
 * level, balances and test keys are read while sending, so a caller that changes a balance first
 * reports the new one.
 */
#include "Game/Player/AnalyticsUtils.h"

#include <algorithm>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Text.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/Variants.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko::AnalyticsUtils {
namespace {

using Engine::Text::Argument;

// Named so for the readers of the events; it counts steps of 100 ns since year 1.
EventData::value_type Timestamp() { return Field("ms_timestamp", Engine::Clock::Current().UtcTicks()); }

// A key that was never stored reads as empty text, so callers treat absent and empty alike.
std::string Stored(const std::string& key) { return GameServices::GetDB().GetString(key, ""); }

// One key of kVariants with a stored value is enough; the search stops at the first.
bool TakesPartInATest() {
    return std::ranges::any_of(kVariants, [](const char* key) { return !Stored(key).empty(); });
}

}  // namespace

EventData::value_type Field(std::string_view name, const Argument& value) {
    return {std::string(name), value.ToText()};
}

// The list is taken by value, so the common fields go into this function's own copy and the
// caller's stays as it was. They follow the event's own fields and replace none of them, which is
// why the level here is called "u_level": an earning already has a "level".
void SendEvent(const std::string& eventName, EventData eventData, bool liveEventIdAdded) {
    const auto add = [&](std::string_view name, const Argument& value) { eventData.push_back(Field(name, value)); };
    add("game_index", GameServices::GetDB().GetInt("game_index", 0));
    add("u_level", PlayerUtils::GetCommanderLevel());
    add("gold_count", PlayerUtils::GetCurrency(Currency::Soft));
    add("diamond_count", PlayerUtils::GetCurrency(Currency::Hard));
    add("star_count", PlayerUtils::GetStars());
    const std::string liveEvent = Stored("liveeventnamekey");
    // Both conditions must hold, so without a live event the field is missing rather than empty.
    if (!liveEvent.empty() && !liveEventIdAdded) add("event_name", liveEvent);
    if (TakesPartInATest()) {
        add("test_key", Stored("abtestkey"));
        add("variant_key", Stored("abtestvariantkey"));
    }
    // The label carries the event's name, so that a failure can be told from that of other events.
    Engine::Guarded("report of " + eventName, [&] { GameServices::GetAnalytics().TrackEvent(eventName, eventData); });
}

void SendUIEvent(std::string_view type, std::string_view screen) {
    SendEvent("ui", {Field("type", type), Field("screen", screen), Timestamp()}, false);
}

void SendTutorialEvent(int tutorialStep, std::string_view tutorialId) {
    SendEvent("tutorial_funnel", {Field("step", tutorialStep), Field("type", tutorialId)}, false);
}

// 50 gold of type "chest" at level 3 without an item gives currency=gold, type=chest, level=3,
// amount=50 and the timestamp, then the common fields.
void SendEconEarnEvent(std::string_view type, int level, Currency currency, int amount,
                       std::optional<std::string_view> item, std::optional<int> itemLevel) {
    const char* name = currency == Currency::Soft ? "gold" : currency == Currency::Hard ? "diamond" : "";
    EventData data = {Field("currency", name), Field("type", type), Field("level", level), Field("amount", amount),
                      Timestamp()};
    // Item and item level are independent of each other; one that was not given leaves no field
    // behind.
    if (item) data.push_back(Field("item", *item));
    if (itemLevel) data.push_back(Field("item_level", *itemLevel));
    SendEvent("econ_earn", std::move(data), false);
}

void SendEconSpendEvent(std::string_view type, std::string_view item, int itemLevel, Currency currency, int amount) {
    SendEvent("econ_spend",
              {Field("currency", currency == Currency::Soft ? "gold" : "diamond"), Field("type", type),
               Field("item", item), Field("item_level", itemLevel), Field("amount", amount), Timestamp()},
              false);
}

void SendStoreFunnelEvent(std::string_view type, std::string_view screen, std::optional<std::string_view> item) {
    EventData data = {Field("store_type", "iap"), Field("type", type), Field("screen", screen)};
    if (item) data.push_back(Field("item", *item));
    SendEvent("store_funnel", std::move(data), false);
}

void SendLevelUpEvent(int) { SendEvent("level_up", {}, false); }

void SendChestOpenEvent(std::string_view type, int softCurrency, int hardCurrency, int star, int unitLevel,
                        UnitType unitType) {
    EventData data = {Field("type", type), Field("gold", softCurrency), Field("diamond", hardCurrency),
                      Field("star", star)};
    // Level 4 with Backside adds unit_level=4 and unit_place=back. At level 0 the unit type is not
    // looked at, so its value doesn't matter then.
    if (unitLevel > 0) {
        data.push_back(Field("unit_level", unitLevel));
        data.push_back(Field("unit_place", unitType == UnitType::Backside ? "back" : "front"));
    }
    SendEvent("chest", std::move(data), false);
}

void SendLanguageChangeEvent(std::string_view name) { SendEvent("language", {Field("type", name)}, false); }

void SendChestGiftEvent(std::string_view type, std::string_view fbId) {
    SendEvent("chest_gift", {Field("type", type), Field("facebook_id", fbId)}, false);
}

void SendOfferEvent(std::string_view offerType, std::string_view eventStep) {
    // Passing true keeps the stored live event's name out of this event.
    SendEvent("offers", {Field("offer_type", offerType), Field("step", eventStep)}, true);
}

void SendHatSelectionEvent(std::string_view hatId) { SendEvent("hat_selection", {Field("hat_id", hatId)}, false); }

void SendRewardedFunnelEvent(std::string_view type, std::string_view step) {
    SendEvent("rewarded_funnel", {Field("type", type), Field("step", step)}, true);
}

}  // namespace ZazaVediv::Plonko::AnalyticsUtils
