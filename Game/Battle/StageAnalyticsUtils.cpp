/*
 * Turns the tallies of the stage being played into one analytics event at its start and one at its
 * end. The values that come from StageUtils are read through Stage(), so both functions need a
 * stage in place, and the end event must go out before that stage's data is dropped or replaced.
 * The end event begins with a fixed list of fields and then grows by fields whose names are built
 * from the keys of the stage's maps.
 */
#include "Game/Battle/StageAnalyticsUtils.h"

#include "Game/Battle/StageUtils.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/UnitUtils.h"

namespace ZazaVediv::Plonko::AnalyticsUtils {

// This one collects the damage of the hotshot's projectiles; it has no level and is never launched.
static constexpr std::string_view kProjectiles = "hotshot_projectile";

// Sends the army damage noted when the stage began; the end event sends the present one under the
// same field name, so the two can be compared.
void SendStartEvent(std::string_view type) {
    SendEvent(
        "start",
        {Field("type", type), Field("level", StageUtils::GetStage()), Field("level_index", StageUtils::GetStageIndex()),
         Field("barracks_level", PlayerUtils::GetBarracksLevel()), Field("wall_level", PlayerUtils::GetWallLevel()),
         Field("forge_level", PlayerUtils::GetForgeLevel()), Field("army_damage", StageUtils::GetInitialArmyDamage())},
        false);
}

void SendEndEvent(std::string_view type) {
    EventData data = {
        Field("type", type),
        Field("level", StageUtils::GetStage()),
        Field("level_index", StageUtils::GetStageIndex()),
        Field("duration", StageUtils::GetStageTimeElapsed()),
        Field("avg_attack_dur", StageUtils::GetAverageAttackDuration()),
        Field("max_attack_dur", StageUtils::GetMaxAttackDuration()),
        Field("moves_count", StageUtils::GetAttackCount()),
        Field("xp_earned", StageUtils::GetXpEarned()),
        Field("damage_taken", StageUtils::GetDamageTaken()),
        Field("damage_dealt", StageUtils::GetDamageDealt()),
        Field("health_left", StageUtils::GetCommanderHealth()),
        Field("barracks_level", PlayerUtils::GetBarracksLevel()),
        Field("wall_level", PlayerUtils::GetWallLevel()),
        Field("forge_level", PlayerUtils::GetForgeLevel()),
        Field("army_size", UnitUtils::GetUnitCount()),
        Field("hit_count", StageUtils::GetHitCount()),
        Field("enemies_killed", StageUtils::GetEnemyKilled()),
        Field("army_damage", StageUtils::GetFinalArmyDamage()),
        Field("last_wave", StageUtils::GetLastWavePlayed()),
        Field("fast_forward", StageUtils::GetFastForwardUsed()),
        Field("cancel", StageUtils::GetCancelAttackUsed()),
    };
    // The power-up's id is the whole field name. One that was not used has no entry in the map,
    // and so no field.
    for (const auto& [powerUp, uses] : StageUtils::GetUsedPowerUps()) data.push_back(Field(powerUp, uses));
    // The keys are the short names from GetAnalyticsIdOfEnemy(), so harm done by "standard"
    // enemies goes out as "damage_std".
    for (const auto& [enemy, damage] : StageUtils::GetEnemyDamages()) data.push_back(Field("damage_" + enemy, damage));
    // Each hero gives up to four fields: for an id "a" launched twice at level 3 they include
    // "a_level" with 3 and "a_moves" with 2.
    for (const auto& [hero, usage] : StageUtils::GetUsedHeroes()) {
        if (hero != kProjectiles) {
            data.push_back(Field(hero + "_level", usage.level));
            data.push_back(Field(hero + "_moves", usage.moves));
        }
        data.push_back(Field(hero + "_damage", usage.damage));
        data.push_back(Field(hero + "_hits", usage.hits));
    }
    // Wave 0 counts as no death, and the field is then left out. EndStageSystem notes the wave
    // when the stage is lost, before it goes on to the StageFlow.
    if (const int wave = StageUtils::GetDeathWave()) data.push_back(Field("death_wave", wave));
    SendEvent("endgame", std::move(data), false);
}

}  // namespace ZazaVediv::Plonko::AnalyticsUtils
