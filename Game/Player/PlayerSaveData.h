#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Core/DateTime.h"
#include "Game/Player/GameData.h"

namespace ZazaVediv::Plonko {

struct UnitSaveData {
    int id = 0;  // the power level
    UnitType type = UnitType::Frontline;

    FIELDS(UnitSaveData, id, type)
};

struct TutorialSaveData {
    std::string id;
    bool isCompleted = false;

    FIELDS(TutorialSaveData, id, isCompleted)
};

struct ChestSaveData {
    int softCurrency = 0;
    int hardCurrency = 0;
    int earnedStage = 0;
    bool hasKey = false;

    FIELDS(ChestSaveData, softCurrency, hardCurrency, earnedStage, hasKey)
};

// The player's record as it is stored. It keeps what the player has reached; prices, gains and growth steps come from
// the tables at every start, so that changes to them reach everybody.
struct PlayerSaveData : PlayerProgress {
    Engine::DateTime installDate;  // never set; stored records have it
    int level = 0;
    int64_t experience = 0;
    int barracksTier = 0;
    int barracksArmySize = 0;  // never set either
    int forgeTier = 0;
    int forgeUnitPower = 0;
    int wallTier = 0;
    int wallHealth = 0;
    int magicWellTier = 0;
    std::vector<UnitSaveData> units;
    std::vector<TutorialSaveData> tutorials;
    std::vector<ChestSaveData> chests;

    PlayerSaveData() = default;
    explicit PlayerSaveData(const PlayerData& player);

    FIELDS_AND_BASE(PlayerSaveData, PlayerProgress, installDate, level, experience, barracksTier, barracksArmySize,
                    forgeTier, forgeUnitPower, wallTier, wallHealth, magicWellTier, units, tutorials, chests)
};

}  // namespace ZazaVediv::Plonko
