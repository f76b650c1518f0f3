#pragma once

#include <string_view>

#include "Game/Entities/Pool.h"

namespace ZazaVediv::Plonko {

// The wall is hit at that place: takes the damage from the commander's health and shows it. Does nothing once the stage
// is won or the wall has fallen.
void DamageWall(Pool& pool, std::string_view enemyType, int damage, float x);

// The ground trembles.
void ShakeField();
// It breaks away on both sides of the commander, and what stands on it falls. Until it is mended.
void LetWallFall(float commanderX);
void MendWall();

// The burst and the sound of an enemy that reaches the wall; strong ones burst larger.
void EnemyHitWallAnimation(std::string_view enemyType, Engine::Vec3 enemyPosition);

}  // namespace ZazaVediv::Plonko
