#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Core/Format.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"

namespace ZazaVediv::Plonko {
enum class Currency;
enum class UnitType;
}  // namespace ZazaVediv::Plonko

// Analytics events for what the player does, one function for each kind. An event that can't be sent is logged; the
// caller learns nothing of it. The events of a stage are in Game/Battle/StageAnalyticsUtils.h.
namespace ZazaVediv::Plonko::AnalyticsUtils {

using Framework::EventData;

// One field of an event: every value travels as text.
EventData::value_type Field(std::string_view name, const Engine::Text::Argument& value);
// Adds what every event carries (games played, level, currencies, running tests) and hands it to the analytics service.
// The name of the live event is left out when `liveEventIdAdded` says so.
void SendEvent(const std::string& eventName, EventData eventData, bool liveEventIdAdded);

void SendUIEvent(std::string_view type, std::string_view screen);
void SendTutorialEvent(int tutorialStep, std::string_view tutorialId);
void SendEconEarnEvent(std::string_view type, int level, Currency currency, int amount,
                       std::optional<std::string_view> item = {}, std::optional<int> itemLevel = {});
void SendEconSpendEvent(std::string_view type, std::string_view item, int itemLevel, Currency currency, int amount);
void SendStoreFunnelEvent(std::string_view type, std::string_view screen, std::optional<std::string_view> item = {});
void SendLevelUpEvent(int level);
// A unit level of 0 says that the chest brought no unit.
void SendChestOpenEvent(std::string_view type, int softCurrency, int hardCurrency, int star, int unitLevel,
                        UnitType unitType);
void SendLanguageChangeEvent(std::string_view name);
void SendChestGiftEvent(std::string_view type, std::string_view fbId);
void SendOfferEvent(std::string_view offerType, std::string_view eventStep);
void SendHatSelectionEvent(std::string_view hatId);
void SendRewardedFunnelEvent(std::string_view type, std::string_view step);

}  // namespace ZazaVediv::Plonko::AnalyticsUtils
