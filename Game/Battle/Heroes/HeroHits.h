#pragma once

#include "Game/Battle/StageUtils.h"
#include "Game/Entities/Components.h"
#include "Game/Player/HeroUnitUtils.h"

namespace ZazaVediv::Plonko {

// A hit that the stage's statistics count under the hero's name.
inline void CountHeroHit(HeroType type, int damage) {
    const auto hero = HeroUnitUtils::GetHeroUnitOfType(type);
    StageUtils::GiveDamageWithHeroUnit(hero->id, hero->level, damage);
}

// Queues the damage and counts it.
inline void HurtWithHero(Entity enemy, HeroType type, int damage) {
    enemy.health().ApplyDamage(damage);
    CountHeroHit(type, damage);
}

// Heroes go through a ghost for as long as it is one.
inline bool IsGhost(Entity enemy) { return enemy.hasGhost() && enemy.ghost().isActive; }

}  // namespace ZazaVediv::Plonko
