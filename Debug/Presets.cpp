/*
 * Holds seven stages of progress and can put the running game into one of them. Apply() changes
 * the player's army directly, but hands the other numbers as text to the debug panel's options.
 * Those entries that are kAsItIs are skipped.
 */
#include "Debug/Presets.h"

#include "Debug/DebugPanelOptions.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitFactory.h"

namespace ZazaVediv::Plonko::Debug {

static constexpr int _ = Preset::kAsItIs;

// The first number is unitsPerRow, the rest follow kOptions: the first preset has 6 units per row,
// Stage 11 and PlayerLevel 8.
const std::array<Preset, 7> kPresets = {{
    {6, {11, 8, 15, 15, 3, 1, _, _, _, _, _, _}},
    {9, {20, 11, 17, 17, 5, 3, 1, _, _, _, _, _}},
    {16, {50, 18, 20, 20, 8, 8, 7, 4, 3, 1, _, _}},
    {20, {100, 27, 24, 24, 13, 13, 11, 9, 7, 5, 5, 3}},
    {20, {250, 45, 42, 22, 25, 30, 29, 26, 24, 22, 20, 18}},
    {20, {500, 69, 74, 74, 35, 55, 54, 51, 50, 47, 46, 43}},
    {20, {1000, 122, 135, 135, 40, 107, 106, 103, 101, 99, 97, 95}},
}};

void Preset::Apply() const {
    auto& army = PlayerUtils::GetGame().player.commander.units;
    army.clear();
    // Frontline units come first in the list, then as many for the Backside, so unitsPerRow 6
    // gives 12 units.
    for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
        army.insert(army.end(), unitsPerRow, UnitFactory::CreateBaseUnit(row));
    }
    DebugPanelOptions& options = DebugPanelOptions::Instance();
    for (size_t i = 0; i < values.size(); ++i) {
        if (values[i] != kAsItIs) options.Get(kOptions[i]).write(std::to_string(values[i]));
    }
}

}  // namespace ZazaVediv::Plonko::Debug
