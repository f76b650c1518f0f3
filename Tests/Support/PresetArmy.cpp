#include "Tests/Support/PresetArmy.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "Debug/Presets.h"

using ZazaVediv::Plonko::Debug::Preset;

// What players have on their way who have learnt the game, as `balance` finds it. The presets of testers are rounder,
// and from stage 15 on weaker.
static constexpr Preset kPlayers[] = {
    {4, {1, 1, 10, 10, 1, 0, 0, 0, 0, 0, 0, 0}},
    {5, {5, 6, 11, 12, 2, 0, 0, 0, 0, 0, 0, 0}},
    {8, {11, 9, 13, 14, 3, 1, 1, 0, 0, 0, 0, 0}},
    {10, {20, 12, 16, 17, 4, 2, 2, 0, 0, 0, 0, 0}},
    {13, {30, 15, 17, 18, 6, 5, 5, 2, 0, 0, 0, 0}},
    {15, {40, 17, 19, 20, 7, 7, 7, 5, 3, 1, 0, 0}},
    {18, {60, 21, 23, 23, 10, 10, 10, 8, 6, 4, 2, 0}},
    {20, {80, 25, 25, 26, 12, 14, 14, 12, 10, 8, 6, 4}},
    {20, {100, 28, 28, 28, 15, 16, 16, 14, 12, 10, 8, 6}},
    {20, {150, 35, 36, 36, 19, 23, 23, 21, 19, 17, 15, 13}},
    {20, {250, 46, 49, 49, 26, 32, 32, 30, 28, 26, 24, 22}},
    {20, {500, 67, 79, 79, 40, 57, 57, 55, 53, 51, 49, 47}},
    {20, {1000, 105, 118, 118, 40, 98, 98, 96, 94, 92, 90, 88}},
};

// Between two of them everything grows evenly.
static Preset PresetFor(int stage) {
    const auto above = std::ranges::find_if(kPlayers, [&](const Preset& player) { return player.Stage() >= stage; });
    if (above == std::begin(kPlayers)) return *above;
    const Preset& below = *std::prev(above);
    if (above == std::end(kPlayers)) return below;
    const float share = static_cast<float>(stage - below.Stage()) / static_cast<float>(above->Stage() - below.Stage());
    const auto between = [&](int low, int high) {
        return low + static_cast<int>(std::lround(share * static_cast<float>(high - low)));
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
