#pragma once

#include "Game/Battle/Turn.h"
#include "Game/Values/UiUtils.h"

// What all power-ups have in common: the turn is theirs until they are over.
namespace ZazaVediv::Plonko::PowerUp {

// Starts the power-up if it was requested, and tells whether it did. A request waits until it is the player's turn, so
// that none is lost when a volley is launched at the same moment.
inline bool Begin(Pool& pool, const Engine::Matcher& request) {
    const auto requests = pool.GetGroup(request).GetEntities();
    if (requests.empty() || !Turn::GoTo(pool, GameStatus::POWERUP)) return false;
    for (const Entity each : requests) pool.DestroyEntity(each);
    return true;
}

// From its request on.
inline bool IsUnderWay(Pool& pool) {
    const auto requests = AnyOf(GameMatcher::MeteorStrikePowerUp, GameMatcher::LightningStrikePowerUp);
    return Turn::Is(pool, GameStatus::POWERUP) || pool.GetGroup(requests).Count() > 0;
}

inline void End(Pool& pool) {
    Turn::GoTo(pool, GameStatus::WAITING_INPUT);
    UiUtils::EnablePowerUpButtons();
}

}  // namespace ZazaVediv::Plonko::PowerUp
