#include "Tests/Support/PresetArmy.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "Game/Player/CommanderFactory.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitFactory.h"

using namespace ZazaVediv::Plonko;

namespace {

// The columns of a preset.
enum { Stage, UnitsPerRow, PlayerLevel, FrontlinePower, BacksidePower, WallLevel, MagicWellLevel, Heroes, End = 14 };
constexpr HeroType kHeroes[] = {HeroType::Juggernaut,  HeroType::PoisonIvy, HeroType::Kamikaze,
                                HeroType::Stormcaller, HeroType::Ninja,     HeroType::Hotshot};

using Preset = std::array<int, End - 1>;
const std::vector<Preset> kPresets = {
    {1, 4, 1, 10, 10, 1, 0, 0, 0, 0, 0, 0, 0},
    {11, 6, 8, 15, 15, 3, 1, 0, 0, 0, 0, 0, 0},
    {20, 9, 11, 17, 17, 5, 3, 1, 0, 0, 0, 0, 0},
    {50, 16, 18, 20, 20, 8, 8, 7, 4, 3, 1, 0, 0},
    {100, 20, 27, 24, 24, 13, 13, 11, 9, 7, 5, 5, 3},
    {250, 20, 45, 42, 22, 25, 30, 29, 26, 24, 22, 20, 18},
    {500, 20, 69, 74, 74, 35, 55, 54, 51, 50, 47, 46, 43},
    {1000, 20, 122, 135, 135, 40, 107, 106, 103, 101, 99, 97, 95},
};

// Between two presets everything grows evenly.
Preset PresetFor(int stage) {
    const auto above = std::ranges::find_if(kPresets, [&](const Preset& preset) { return preset[Stage] >= stage; });
    if (above == kPresets.end()) return kPresets.back();
    if (above == kPresets.begin()) return kPresets.front();
    const Preset& below = *(above - 1);
    const float share = static_cast<float>(stage - below[Stage]) / static_cast<float>((*above)[Stage] - below[Stage]);
    Preset preset;
    for (size_t i = 0; i < preset.size(); ++i) {
        preset[i] = below[i] + static_cast<int>(std::lround(share * static_cast<float>((*above)[i] - below[i])));
    }
    return preset;
}

}  // namespace

void GivePresetArmy(int stage) {
    const Preset preset = PresetFor(stage);
    GameData& game = PlayerUtils::GetGame();
    game.player.stageLevel = stage;
    CommanderData& commander = game.player.commander;
    commander.level = preset[PlayerLevel];
    commander.units.clear();
    for (const auto& [row, power] :
         {std::pair{UnitType::Frontline, FrontlinePower}, {UnitType::Backside, BacksidePower}}) {
        // A ball of the first level has a power of 10.
        const UnitData unit = UnitFactory::CreateUnit(row, preset[power] - 9);
        commander.units.insert(commander.units.end(), preset[UnitsPerRow], unit);
    }
    SetTier(commander.wall = WallFactory::CreateNew(), preset[WallLevel]);
    commander.wall.health = preset[WallLevel] + 9;
    SetTier(commander.magicWell = MagicWellFactory::CreateNew(), preset[MagicWellLevel]);
    for (const auto& hero : game.heroUnits) {
        const auto column = std::ranges::find(kHeroes, hero->heroType) - std::begin(kHeroes);
        hero->level = preset[Heroes + column];
    }
}
