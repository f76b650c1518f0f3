/*
 * Listens to the events that all unit rows share and passes them on to analytics, through one time
 * limit for all three kinds.
 */
#include "Game/Interface/Village/ArmyManager.h"

#include "Engine/Core/Time.h"
#include "Game/Interface/Village/UnitRow.h"
#include "Game/Player/AnalyticsUtils.h"

namespace ZazaVediv::Plonko {

void ArmyManager::OnCreate() {
    UnitRow::OnBuy.Subscribe(this, [this](const std::string&) { Report("buy", "barracks_menu"); }).Keep();
    UnitRow::OnSell.Subscribe(this, [this](const std::string&) { Report("sell", "barracks_menu"); }).Keep();
    UnitRow::OnUpgrade.Subscribe(this, [this](const std::string&) { Report("upgrade", "forge_menu"); }).Keep();
}

void ArmyManager::Report(std::string_view type, std::string_view screen) {
    // A dropped tap does not move lastClick: after one at 5.00, 5.05 is dropped and 5.12 is sent.
    if (lastClick > Engine::Time::Now() - 0.1) return;
    lastClick = Engine::Time::Now();
    AnalyticsUtils::SendUIEvent(type, screen);
}

}  // namespace ZazaVediv::Plonko
