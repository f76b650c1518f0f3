#pragma once

namespace ZazaVediv::Plonko {

// Whose turn it is in the battle.
enum class GameStatus {
    WAITING_INPUT,          // the player may aim and release
    PLAYER_START_ATTACK,    // a launch was asked for
    PLAYER_ATTACKING,       // balls and heroes are in flight
    PLAYER_ATTACK_OVER,     // all are back
    ENEMIES_ADVANCING,      // the enemies move down
    ENEMIES_ATTACKING,      // there was no enemy to move
    ENEMIES_MOVE_COMPLETE,  // a move has ended, its hit on the wall included
    ENEMIES_ATTACK_OVER,    // ranged enemies shoot, then the player's turn comes
    ENEMIES_SPAWNING,       // the next wave is placed; every battle begins here
    TUTORIAL,
    PAUSED,  // written in place, so that no system hears of it; none runs meanwhile
    POWERUP,
    STAGE_ENDED,  // won or lost
    GAME_OVER     // the battle is being left
};

}  // namespace ZazaVediv::Plonko
