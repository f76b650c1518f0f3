#pragma once

#include "Engine/Entities/Pool.h"
#include "Game/Entities/Components.h"
#include "Game/Entities/Matchers.h"

namespace ZazaVediv::Plonko {

// A pool of the battle. What only one entity has at a time can be asked of the pool itself: pool.gameStatus(),
// gameStatusEntity(), hasGameStatus(), SetGameStatus(value) where there is none yet, ReplaceGameStatus(value) and
// RemoveGameStatus(); for flags isCommander() and IsCommander(true). Removing one destroys its whole entity. Each of
// them throws when several entities carry the component.
class Pool : public Engine::Pool {
  public:
    using Engine::Pool::Pool;

    Entity CreateEntity() { return Engine::Pool::CreateEntity(); }

#define UNIQUE(Name, name, Ending, ...)                                   \
    Entity name##Entity() { return GetSingleEntity(ComponentId(#Name)); } \
    Name##Ending& name() { return name##Entity().name(); }                \
    bool has##Name() { return static_cast<bool>(name##Entity()); }        \
    Entity Set##Name(PLONKO_ARGUMENTS(__VA_ARGS__));                      \
    Entity Replace##Name(PLONKO_ARGUMENTS(__VA_ARGS__));                  \
    void Remove##Name() { DestroyEntity(name##Entity()); }
#define UNIQUE_FLAG(Name, name, is, Is)                                                   \
    Entity name##Entity() { return GetSingleEntity(ComponentId(#Name)); }                 \
    bool is##Name() { return static_cast<bool>(name##Entity()); }                         \
    void Is##Name(bool value) {                                                           \
        const Entity entity = name##Entity();                                             \
        if (static_cast<bool>(entity) == value) return;                                   \
        value ? static_cast<void>(CreateEntity().Is##Name(true)) : DestroyEntity(entity); \
    }
#include "Game/Entities/Components.inc"
};

}  // namespace ZazaVediv::Plonko
