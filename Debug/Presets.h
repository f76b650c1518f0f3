#pragma once

#include <array>
#include <string>

namespace ZazaVediv::Plonko::Debug {

// What somebody has who has come so far. Buttons, scripts and tests all take the player there with it.
struct Preset {
    // The options that it sets, in this order, once both rows of the army are filled anew.
    static constexpr std::array kOptions = {
        "Stage",           "PlayerLevel",        "SetFrontlinePowers", "SetBacklinePowers",
        "UpdateWallLevel", "UpdateAcademyLevel", "SetDrillPower",      "SetPoisonPower",
        "SetBlasterPower", "SetStormPower",      "SetBladePower",      "SetHotshotPower"};
    static constexpr int kAsItIs = -1;  // the option keeps its value

    int unitsPerRow;
    std::array<int, kOptions.size()> values;

    int Stage() const { return values[0]; }
    std::string Name() const { return "Stage" + std::to_string(Stage()); }
    void Apply() const;
};

extern const std::array<Preset, 7> kPresets;

}  // namespace ZazaVediv::Plonko::Debug
