/*
 * Flattens the live player into the form that is stored: the shared progress is copied as a base,
 * and the commander's values move to the top level. PlayerFactory::LoadFromSavedData reads them
 * back.
 */
#include "Game/Player/PlayerSaveData.h"

#include "Game/Content/TutorialData.h"

namespace ZazaVediv::Plonko {

PlayerSaveData::PlayerSaveData(const PlayerData& player) : PlayerProgress(player) {
    const CommanderData& commander = player.commander;
    level = commander.level;
    experience = commander.experience;
    barracksTier = commander.barracks.currentTier;
    forgeTier = commander.forge.currentTier;
    forgeUnitPower = commander.forge.unitPower;
    wallTier = commander.wall.currentTier;
    wallHealth = commander.wall.health;
    magicWellTier = commander.magicWell.currentTier;
    for (const UnitData& unit : commander.units) units.push_back({unit.powerLevel, unit.type});
    for (const auto& tutorial : player.tutorials) tutorials.push_back({tutorial->id, tutorial->isCompleted});
    for (const ChestData& chest : player.chests) {
        // Filled by position, so the order must follow the fields of ChestSaveData.
        chests.push_back({chest.softCurrency, chest.hardCurrency, chest.earnedStage, chest.hasKey});
    }
}

}  // namespace ZazaVediv::Plonko
