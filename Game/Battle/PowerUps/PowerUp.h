#pragma once

#include "Game/Battle/Turn.h"
#include "Game/Values/UiUtils.h"

// What all power-ups have in common: the turn is theirs until they are over.
namespace ZazaVediv::Plonko::PowerUp {

// Takes up the requests to cast one and tells whether there were any. They wait until it is the player's turn, so that
// a volley launched in the same moment takes nothing from him.
inline bool Begin(Pool& pool, const Engine::Matcher& request) {
    const auto requests = pool.GetGroup(request).GetEntities();
    if (requests.empty() || !Turn::GoTo(pool, GameStatus::POWERUP)) return false;
    for (const Entity each : requests) pool.DestroyEntity(each);
    return true;
}

inline void End(Pool& pool) {
    Turn::GoTo(pool, GameStatus::WAITING_INPUT);
    UiUtils::EnablePowerUpButtons();
}

}  // namespace ZazaVediv::Plonko::PowerUp
