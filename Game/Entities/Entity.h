#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Entities/Entity.h"
#include "Game/Entities/ComponentIds.h"
#include "Game/Entities/Damage.h"
#include "Game/Entities/GameStatus.h"
#include "Game/Player/UnitData.h"
#include "Game/Stage/EnemyData.h"

namespace Engine {
struct Finger;
}

namespace ZazaVediv::Plonko {

class AttackLineController;
class GridNodes;
class ViewController;
struct HeroUnitData;
using EnemyCounts = std::map<std::string, int>;

#define COMPONENT(Name, ...) struct Name##Component;
#include "Game/Entities/Components.inc"
struct BacksideHeroUnit;
struct FrontlineHeroUnit;

// The arguments of an accessor, one a field of the component.
#define PLONKO_ARGUMENT_OF(Type, name) Type name
#define PLONKO_ARGUMENT(Field) PLONKO_ARGUMENT_OF Field
#define PLONKO_ARGUMENTS(...) ENGINE_LIST(PLONKO_ARGUMENT, __VA_ARGS__)

// An entity of the battle with its components by name. For data: entity.health(), hasHealth(), AddHealth(value, hits),
// ReplaceHealth(value, hits) and RemoveHealth(). For flags: isDead() and IsDead(true). Whatever changes an entity
// returns it, so that a new one can be built in one go. A reference to a component lives until that is removed.
class Entity : public Engine::Entity {
  public:
    Entity() = default;
    Entity(const Engine::Entity& entity) : Engine::Entity(entity) {}

#define DATA(Name, name, ...) PLONKO_DATA(Name, name, Name##Component, __VA_ARGS__)
#define UNIQUE(Name, name, Ending, ...) PLONKO_DATA(Name, name, Name##Ending, __VA_ARGS__)
#define PLONKO_DATA(Name, name, Class, ...)                             \
    bool has##Name() const { return HasComponent(ComponentId(#Name)); } \
    Class& name() const;                                                \
    Entity Add##Name(PLONKO_ARGUMENTS(__VA_ARGS__)) const;              \
    Entity Replace##Name(PLONKO_ARGUMENTS(__VA_ARGS__)) const;          \
    Entity Remove##Name() const {                                       \
        RemoveComponent(ComponentId(#Name));                            \
        return *this;                                                   \
    }
#define FLAG(Name, name) UNIQUE_FLAG(Name, name, is, Is)
#define UNIQUE_FLAG(Name, name, is, Is)                                \
    static Name##Component name##Component;                            \
    bool is##Name() const { return HasComponent(ComponentId(#Name)); } \
    Entity Is##Name(bool value) const;
#include "Game/Entities/Components.inc"
};

}  // namespace ZazaVediv::Plonko
