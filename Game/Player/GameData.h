#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Error.h"
#include "Game/Player/Buildings.h"
#include "Game/Player/UnitData.h"
#include "Game/Stage/ChestData.h"
#include "Game/Stage/StageData.h"

namespace ZazaVediv::Plonko {

struct HeroUnitData;
struct TutorialData;

// The player's figure: its level, its army and its buildings.
struct CommanderData {
    int level = 0;
    int64_t experience = 0;  // towards the next level
    int64_t experienceBase = 0;
    std::vector<Modifier> experienceModifiers;
    int initialFrontlineSize = 0;
    int initialBacksideSize = 0;
    std::vector<UnitData> units;  // both rows in one list
    BarracksData barracks;
    ForgeData forge;
    WallData wall;
    MagicWellData magicWell;

    FIELDS(CommanderData, level, experience, experienceBase, experienceModifiers, initialFrontlineSize,
           initialBacksideSize, units, barracks, forge, wall, magicWell)
};

// What a player has reached, beside commander, tutorials and chests. The stored record begins with the same members.
struct PlayerProgress {
    int stageLevel = 0;  // the stage to play next, from 1
    int softCurrency = 0;
    int hardCurrency = 0;
    int previousStageIndex = 0;  // how often the stage was started
    int previousEventStageIndex = 0;
    int stars = 0;
    int lastTournamentDay = 0;
    int highestBadge = 0;  // 1 is the best, 0 is none
    int currentTournamentBadge = 0;
    std::string tournamentPlayerName;
    bool didChangePlayerName = false;
    int userGainedNewBadge = 0;
    int currentTournamentEnded = 0;
    bool hasStarterPack = false;
    bool hasRemoveAds = false;
    bool hasSkipRV = false;
    bool didIAP = false;
    bool canSeeAds = false;

    FIELDS(PlayerProgress, stageLevel, softCurrency, hardCurrency, previousStageIndex, previousEventStageIndex, stars,
           lastTournamentDay, highestBadge, currentTournamentBadge, tournamentPlayerName, didChangePlayerName,
           userGainedNewBadge, currentTournamentEnded, hasStarterPack, hasRemoveAds, hasSkipRV, didIAP, canSeeAds)
};

// All that a player has reached and owns.
struct PlayerData : PlayerProgress {
    CommanderData commander;
    std::vector<std::shared_ptr<TutorialData>> tutorials;
    std::vector<ChestData> chests;  // oldest first

    FIELDS_AND_BASE(PlayerData, PlayerProgress, commander, tutorials, chests)
};

// The root of the game's state.
struct GameData {
    PlayerData player;
    std::optional<WorldData> world;  // only while a stage is played
    std::vector<std::shared_ptr<HeroUnitData>> heroUnits;

    // Throws when no stage is played.
    StageData& Stage() { return Engine::Need(world ? &world->stage : nullptr, "the stage being played"); }
};

}  // namespace ZazaVediv::Plonko
