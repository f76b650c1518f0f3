/*
 * Lays out the map as a list of region numbers, one for each stretch of stagePerRegion stages, and
 * answers from it which region, monsters and colours a stage has. The list grows by groups as
 * later stages are asked for, and entries once laid stay. Its order follows from mapSeed, the
 * table and the stored unlock stages.
 */
#include "Game/Regions/RegionFactory.h"

#include <algorithm>
#include <numeric>

#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Content/DataTable.h"
#include "Game/Core/GameServices.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko {

static int ReadUnlockStage(const RegionData& region) {
    auto& db = GameServices::GetDB();
    const std::string key = "regionunlockat_" + region.id;
    // Stored when a region is first met and only read afterwards: a different answer on a later
    // start would reorder the map.
    if (!db.HasKey(key)) {
        const bool isNew = region.regionUnlockOption == RegionUnlockOption::unlocksAtPlayerStage;
        db.SetInt(key, isNew ? PlayerUtils::GetCurrentStage() : 0);
    }
    return db.GetInt(key);
}

RegionFactory RegionFactory::Load() { return LoadTable<RegionFactory>("Data/RegionFactory"); }

RegionFactory& RegionFactory::Instance() {
    static RegionFactory factory = [] {
        RegionFactory loaded = Load();
        loaded.InitializeFactory();
        return loaded;
    }();
    return factory;
}

void RegionFactory::InitializeFactory() {
    for (RegionData& region : regions) region.unlocksAtStage = ReadUnlockStage(region);
    // The pool depends on the unlock stages, so they are read first. The map opens with regions 0
    // to n - 1, so the n regions open from the start must stand first in the table.
    _creatingRegionGroup = static_cast<int>(GetUnlockedRegionPool(0).size());
    _mapRegions.resize(_creatingRegionGroup);
    std::iota(_mapRegions.begin(), _mapRegions.end(), 0);
    _mapRandom = Engine::Random(mapSeed);
    for (int i = 0; i <= initialRegionCount; ++i) CreateNextRegionGroup();
}

// With 10 stages per region, stages 1 to 10 give stretch 0 and stage 11 gives stretch 1.
int RegionFactory::GetRegionForStage(int stage) { return GetRegionForIndex((stage - 1) / stagePerRegion); }

int RegionFactory::GetRegionForIndex(int stretch) {
    while (stretch >= static_cast<int>(_mapRegions.size())) CreateNextRegionGroup();
    return _mapRegions.at(stretch);
}

const std::string& RegionFactory::GetEnemyVisual(int stage, const std::string& look) {
    const auto& monsters = RegionAt(stage).monsters;
    const auto own = monsters.find(look);
    // Without an entry this returns the caller's own string by reference, so that string must
    // outlive the result.
    return own == monsters.end() ? look : own->second;
}

Engine::Color RegionFactory::GetEnemyColor(int stage) {
    const auto& colors = RegionAt(stage).standardEnemyColors;
    // Colours are drawn from a generator other than _mapRandom, so they don't disturb the order of
    // the map.
    return colors.at(Engine::Random::Looks().Int(0, static_cast<int>(colors.size())));
}

std::vector<int> RegionFactory::GetUnlockedRegionPool(int stage) const {
    std::vector<int> pool;
    for (int i = 0; i < static_cast<int>(regions.size()); ++i) {
        if (regions[i].unlocksAtStage <= stage) pool.push_back(i);
    }
    return pool;
}

void RegionFactory::CreateNextRegionGroup() {
    // With 5 stretches of 10 stages laid, regions open by stage 50 take part in the group that
    // begins at stage 51.
    std::vector<int> candidates = GetUnlockedRegionPool(_creatingRegionGroup * stagePerRegion);
    const int size = static_cast<int>(candidates.size());
    if (size == 0) throw Engine::InvalidOperation("the map has no region to go on with");
    // The two regions before the group come back only after its first three.
    std::vector<int> recent(_mapRegions.end() - std::min<size_t>(2, _mapRegions.size()), _mapRegions.end());
    std::erase_if(candidates, [&](int region) { return std::ranges::find(recent, region) != recent.end(); });
    for (int i = 0; i < size; ++i) {
        // In a pool of four only two candidates remain at first, so the recent ones return at i ==
        // 2 already. Clearing them keeps i == 3 from adding them twice.
        if (i == 3 || candidates.empty()) {
            candidates.insert(candidates.end(), recent.begin(), recent.end());
            recent.clear();
        }
        const int pick = _mapRandom.Int(0, static_cast<int>(candidates.size()));
        _mapRegions.push_back(candidates[pick]);
        candidates.erase(candidates.begin() + pick);
    }
    _creatingRegionGroup += size;
}

}  // namespace ZazaVediv::Plonko
