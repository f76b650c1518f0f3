#include "Tests/Support/PresetArmy.h"

#include <algorithm>
#include <cmath>

#include "Debug/Presets.h"

using ZazaVediv::Plonko::Debug::kPresets;
using ZazaVediv::Plonko::Debug::Preset;

// A new player, with whom the way to the first preset begins.
static constexpr Preset kFirst{4, {1, 1, 10, 10, 1, 0, 0, 0, 0, 0, 0, 0}};

// Between two presets everything grows evenly. What the lower one leaves as it is begins at 0.
static Preset PresetFor(int stage) {
    const auto above = std::ranges::find_if(kPresets, [&](const Preset& preset) { return preset.Stage() >= stage; });
    if (above == kPresets.end()) return kPresets.back();
    const Preset& below = above == kPresets.begin() ? kFirst : *(above - 1);
    const float share = static_cast<float>(stage - below.Stage()) / static_cast<float>(above->Stage() - below.Stage());
    const auto between = [&](int low, int high) {
        low = std::max(low, 0);
        return low + static_cast<int>(std::lround(share * static_cast<float>(std::max(high, 0) - low)));
    };
    Preset preset{between(below.unitsPerRow, above->unitsPerRow), {}};
    std::ranges::transform(below.values, above->values, preset.values.begin(), between);
    return preset;
}

void GivePresetArmy(int stage) {
    Preset preset = PresetFor(stage);
    preset.values[0] = stage;  // also beyond the last one
    preset.Apply();
}
