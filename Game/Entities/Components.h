#pragma once

#include "Engine/Input/Finger.h"
#include "Game/Entities/Entity.h"
#include "Game/Entities/GridNodes.h"

// The classes of all components, with the fields that the table gives them.
namespace ZazaVediv::Plonko {

// What a component can do beyond holding its fields.
template <class Component>
struct Operations {};

template <>
struct Operations<HealthComponent> {
    // Queues a hit; the damage pass applies it.
    void ApplyDamage(int damage);
};

#define PLONKO_MEMBER_OF(Type, name) Type name{};
#define PLONKO_MEMBER(Field) PLONKO_MEMBER_OF Field
#define DATA(Name, name, ...) PLONKO_CLASS(Name##Component, __VA_ARGS__)
#define UNIQUE(Name, name, Ending, ...) PLONKO_CLASS(Name##Ending, __VA_ARGS__)
#define FLAG(Name, ...) PLONKO_CLASS(Name##Component)
#define UNIQUE_FLAG(Name, ...) PLONKO_CLASS(Name##Component)
#define PLONKO_CLASS(Class, ...)                                \
    struct Class : Engine::EntityComponent, Operations<Class> { \
        ENGINE_FOR_EACH(PLONKO_MEMBER, __VA_ARGS__)             \
    };
#include "Game/Entities/Components.inc"

inline void Operations<HealthComponent>::ApplyDamage(int damage) {
    static_cast<HealthComponent*>(this)->pendingDamages.push_back({damage});
}

}  // namespace ZazaVediv::Plonko
