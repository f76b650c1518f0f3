/*
 * Keeps the battle's status moving only along permitted paths. GoTo reads the present status, asks
 * MayFollow and replaces it only on a yes. After runs an action later, and holds it back while the
 * battle is paused.
 */
#include "Game/Battle/Turn.h"

#include <algorithm>
#include <utility>

#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Plonko::Turn {
namespace {

using enum GameStatus;

// Each pair holds in one direction only. A status is not its own successor, so a second GoTo to
// the same one returns false. PAUSED is in no pair, so from there GoTo reaches only the two
// endings.
constexpr struct {
    GameStatus from, to;
} kSuccessions[] = {
    {ENEMIES_SPAWNING, ENEMIES_ADVANCING},

    {ENEMIES_ADVANCING, ENEMIES_ATTACKING},  // there is none
    {ENEMIES_ADVANCING, ENEMIES_MOVE_COMPLETE},
    {ENEMIES_ATTACKING, ENEMIES_ATTACK_OVER},
    {ENEMIES_MOVE_COMPLETE, ENEMIES_ATTACK_OVER},
    {ENEMIES_ATTACK_OVER, WAITING_INPUT},

    {WAITING_INPUT, ENEMIES_SPAWNING},  // none is left to shoot at
    {WAITING_INPUT, POWERUP},
    {POWERUP, WAITING_INPUT},

    {WAITING_INPUT, PLAYER_START_ATTACK},
    {PLAYER_START_ATTACK, PLAYER_ATTACKING},
    {PLAYER_ATTACKING, PLAYER_ATTACK_OVER},
    {PLAYER_ATTACK_OVER, ENEMIES_SPAWNING},
};

bool MayFollow(GameStatus from, GameStatus to) {
    // Any turn may be the last one.
    if (from == GAME_OVER) return false;
    if (to == GAME_OVER) return true;
    // Tested after GAME_OVER, so an ended stage can still become a lost one, but not the reverse.
    if (from == STAGE_ENDED) return false;
    if (to == STAGE_ENDED) return true;
    return std::ranges::any_of(kSuccessions, [&](const auto& each) { return each.from == from && each.to == to; });
}

}  // namespace

bool Is(Pool& pool, GameStatus status) {
    const Entity battle = pool.gameStatusEntity();
    return battle && battle.gameStatus().value == status;
}

bool IsStageOver(Pool& pool) { return Is(pool, STAGE_ENDED) || Is(pool, GAME_OVER); }

bool GoTo(Pool& pool, GameStatus next) {
    const Entity battle = pool.gameStatusEntity();
    if (!battle || !MayFollow(battle.gameStatus().value, next)) return false;
    battle.ReplaceGameStatus(next);
    return true;
}

void After(Pool& pool, float seconds, std::function<void()> action) {
    Engine::Tween::Call(nullptr, seconds, [&pool, battle = pool.gameStatusEntity(), action = std::move(action)] {
        if (!battle) return;
        // The new wait has no length: the action follows soon after the pause, without its first
        // delay over again.
        if (Is(pool, PAUSED)) After(pool, 0, action);
        else action();
    });
}

}  // namespace ZazaVediv::Plonko::Turn
