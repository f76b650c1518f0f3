#include "Game/Interface/Village/UnitRow.h"

#include "Engine/Core/Text.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Game/Interface/Village/MainMenu.h"

namespace ZazaVediv::Plonko {

std::string UnitRow::UnitId() const { return Engine::Text::Split(binding->Key(), '.').at(1); }

void UnitRow::Sell() {
    if (!MainMenu::IsTutorialRunning()) OnSell.Raise(UnitId());
}

}  // namespace ZazaVediv::Plonko
