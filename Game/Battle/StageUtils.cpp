/*
 * Keeps the tallies of the stage being played in its StageData, reached through Stage(), so that
 * they belong to that stage alone. The damage of shots in flight is the exception: it lies in a
 * variable of this namespace and is set back when a stage begins. ListenToStages() has to run
 * before the first stage, since the starting values are noted in its handler.
 */
#include "Game/Battle/StageUtils.h"

#include <algorithm>
#include <numeric>

#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Core/GameEvents.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko::StageUtils {
namespace {

int upcomingRangedEnemyDamage = 0;

// The level counts only when the entry is made: a hero first used at level 3 and later at 4 stays
// at 3.
HeroUsageData& UsageOf(const std::string& id, int level) {
    return Stage().heroUsage.try_emplace(id, HeroUsageData{.level = level}).first->second;
}

}  // namespace

StageData& Stage() { return PlayerUtils::GetGame().Stage(); }

void ListenToStages() {
    // Being static, the subscription is made once however often this is called. The handler writes
    // through Stage(), so the event must come when the new stage is already in place.
    static const Engine::Connection listening = GameEvents::OnGameInitializing.Subscribe(nullptr, [](GameData& game) {
        SetCommanderHealth(game.player.commander.wall.health);
        SetInitialArmyDamage(PlayerUtils::GetTotalArmyDamage());
        upcomingRangedEnemyDamage = 0;  // shots of an earlier stage hit nothing
        UpdateUseablePowerUpCounts();
    });
}

int GetLastWavePlayed() { return PlayerUtils::GetGame().world ? Stage().currentWaveIndex : 0; }

float GetAverageAttackDuration() {
    const auto& attacks = Stage().attackDurations;
    // Without attacks the division below would be by zero.
    if (attacks.empty()) return 0;
    return std::accumulate(attacks.begin(), attacks.end(), 0.0f) / static_cast<float>(attacks.size());
}
float GetMaxAttackDuration() {
    const auto& attacks = Stage().attackDurations;
    // std::ranges::max must not be given an empty range.
    return attacks.empty() ? 0 : std::ranges::max(attacks);
}

int GetFinalArmyDamage() { return PlayerUtils::GetTotalArmyDamage(); }

void UseHeroUnit(const std::string& id, int level) { ++UsageOf(id, level).moves; }
// A call counts as one hit whatever its damage. The sum goes through Grow(), as very high stages
// fill an int.
void GiveDamageWithHeroUnit(const std::string& id, int level, int damage) {
    HeroUsageData& usage = UsageOf(id, level);
    ++usage.hits;
    Grow(usage.damage, damage);
}

void GiveDamageWithEnemies(std::string_view type, int damage) {
    // Types without a short name share one entry, under the empty key.
    Grow(Stage().enemyDamages[std::string(GetAnalyticsIdOfEnemy(type))], damage);
}

std::string_view GetAnalyticsIdOfEnemy(std::string_view type) {
    static constexpr std::pair<std::string_view, std::string_view> ids[] = {
        {"standard", "std"}, {"strong", "str"}, {"fast", "fst"},        {"ghost", "gst"},
        {"shielded", "shl"}, {"ranged", "arc"}, {"regenerator", "rgn"}, {"projectile", "arw"},
    };
    // Compares the type with the first half of each pair; the second half is the answer.
    const auto found = std::ranges::find(ids, type, &std::pair<std::string_view, std::string_view>::first);
    return found == std::end(ids) ? "" : found->second;
}

int UpcomingRangedEnemyDamage() { return upcomingRangedEnemyDamage; }
void AddRangedEnemyDamageToHappen(int damage) { upcomingRangedEnemyDamage += damage; }

}  // namespace ZazaVediv::Plonko::StageUtils
