#include "Game/Battle/BattlePause.h"

#include "Engine/Core/Time.h"
#include "Game/Battle/Turn.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// The status is written in place, so that no system of the battle takes it for a new turn.
static GameStatus* Status() {
    Pool* game = Pools::sharedInstance().game.get();
    return game && game->hasGameStatus() ? &game->gameStatus().value : nullptr;
}

bool BattlePause::IsOn() {
    const GameStatus* status = Status();
    return status && *status == GameStatus::PAUSED;
}

void BattlePause::Begin() {
    Engine::Time::SetScale(0);
    GameStatus* status = Status();
    if (!status || IsOn() || Turn::IsStageOver(*Pools::sharedInstance().game)) return;
    _previousGameStatus = *status;
    *status = GameStatus::PAUSED;
}

// A battle that was left meanwhile does not come to life again.
void BattlePause::End() {
    Engine::Time::SetScale(1);
    GameStatus* status = Status();
    if (status && *status == GameStatus::PAUSED && _previousGameStatus) *status = *_previousGameStatus;
    _previousGameStatus.reset();
}

}  // namespace ZazaVediv::Plonko
