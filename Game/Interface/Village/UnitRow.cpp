/*
 * Turns taps on a unit's row into events that carry the unit's id, taken from the list entry
 * around the row.
 */
#include "Game/Interface/Village/UnitRow.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Game/Interface/Taps.h"
#include "Game/Interface/Village/MainMenu.h"

namespace ZazaVediv::Plonko {

void UnitRow::OnCreate() {
    if (buyButton) OnTap(*this, {buyButton}, &UnitRow::Buy);
    if (sellButton) OnTap(*this, {sellButton}, &UnitRow::Sell);
    if (upgradeButton) OnTap(*this, {upgradeButton}, &UnitRow::Upgrade);
}

std::string UnitRow::UnitId() const {
    const auto& entry = Engine::Need(Object().GetInParents<ListItemBinding>(), "the list of the unit");
    // A key like "units.archer" gives "archer". A key without a dot has no second part, and at(1)
    // throws.
    return Engine::Text::Split(entry.Key(), '.').at(1);
}

void UnitRow::Sell() {
    if (!MainMenu::IsTutorialRunning()) OnSell.Raise(UnitId());
}

}  // namespace ZazaVediv::Plonko
