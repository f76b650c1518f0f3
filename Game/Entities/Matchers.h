#pragma once

#include "Engine/Entities/Matcher.h"
#include "Game/Entities/ComponentIds.h"

// One matcher for each component, by pool: GameMatcher::GameStatus selects what carries a GameStatus.
namespace ZazaVediv::Plonko {

// clang-format off
#define POOL(Pool) struct Pool##Matcher { using Ids = Pool##ComponentIds;
#define COMPONENT(Name, ...) static constexpr Engine::Matcher Name{Ids::Name, Ids::componentNames};
#define END_POOL };
#include "Game/Entities/Components.inc"
// clang-format on

}  // namespace ZazaVediv::Plonko
