#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

enum class RegionUnlockOption { unlockedByDefault, unlocksAtPlayerStage };

// One kind of country on the map.
struct RegionData {
    // The player's stage when the region was first there; stored, never taken from the table.
    int unlocksAtStage = 0;
    std::string id;
    std::string boss;        // a kind of enemy
    std::string background;  // pictures
    std::string backgroundSides;
    std::string backgroundPatch;
    Engine::Color wash{0, 0, 0, 0};  // lies over the cells of the board,
    std::string floor;               // and this picture on it
    std::string music;
    std::map<std::string, std::string> monsters;  // who comes here in whose place, by the keys of their looks
    std::vector<Engine::Color> standardEnemyColors;
    RegionUnlockOption regionUnlockOption = RegionUnlockOption::unlockedByDefault;

    FIELDS(RegionData, id, boss, background, backgroundSides, backgroundPatch, wash, floor, music, monsters,
           standardEnemyColors, regionUnlockOption)
};

// Which region each stretch of the map is. The order comes from a seed and grows as stages are asked for, so every
// player finds the same map at every start; regions that an update brings appear ahead of where the player is.
class RegionFactory {
  public:
    static RegionFactory& Instance();
    // The catalogue alone, without what the player has met.
    static RegionFactory Load();

    // Reads what the player has met and lays out the first stretches.
    void InitializeFactory();

    // Regions count from 0, in the order of the catalogue; stretches too, from the first stage on.
    int GetRegionForStage(int stage);
    int GetRegionForIndex(int stretch);
    const std::string& GetRegionNameForStage(int stage) { return RegionAt(stage).id; }
    const std::string& GetBossForStage(int stage) { return RegionAt(stage).boss; }
    Engine::Sprite GetRegionBackgroundForStage(int stage) { return Engine::Sprite::Load(RegionAt(stage).background); }
    Engine::Sprite GetRegionSidesForStage(int stage) { return Engine::Sprite::Load(RegionAt(stage).backgroundSides); }
    Engine::Sprite GetRegionPatchForStage(int stage) { return Engine::Sprite::Load(RegionAt(stage).backgroundPatch); }
    Engine::Sprite GetRegionFloorForStage(int stage) { return Engine::Sprite::Load(RegionAt(stage).floor); }
    Engine::Color GetWashForStage(int stage) { return RegionAt(stage).wash; }
    const std::string& GetMusicForStage(int stage) { return RegionAt(stage).music; }
    // The look of a monster there, by the one that it has elsewhere.
    const std::string& GetEnemyVisual(int stage, const std::string& look);
    // One of the region's colours, by lot.
    Engine::Color GetEnemyColor(int stage);
    bool IsFastRegion(int stage) { return GetRegionForStage(stage) == fastRegion; }
    std::vector<int> GetUnlockedRegionPool(int stage) const;

    std::vector<RegionData> regions;
    int mapSeed = 0;
    int stagePerRegion = 0;
    int initialRegionCount = 0;  // groups laid out at first, less one
    int fastRegion = 0;

    FIELDS(RegionFactory, regions, mapSeed, stagePerRegion, initialRegionCount, fastRegion)

  private:
    const RegionData& RegionAt(int stage) { return regions[GetRegionForStage(stage)]; }
    void CreateNextRegionGroup();

    std::vector<int> _mapRegions;  // the region of each stretch
    Engine::Random _mapRandom{0};
    int _creatingRegionGroup = 0;  // stretches laid out so far
};

}  // namespace ZazaVediv::Plonko
