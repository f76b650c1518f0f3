/*
 * Generates the bodies of the entity's accessors from the component table. They stand here because
 * Entity.h only forward-declares the component classes, while filling one needs the full class.
 * The macros set what each kind of row turns into, and the include at the end expands them.
 */
#include "Game/Entities/Entity.h"

#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko {

#define PLONKO_FILL_OF(Type, name) component->name = std::move(name);
#define PLONKO_FILL(Field) PLONKO_FILL_OF Field
#define DATA(Name, name, ...) PLONKO_DEFINE(Name, name, Name##Component, __VA_ARGS__)
#define UNIQUE(Name, name, Ending, ...) PLONKO_DEFINE(Name, name, Name##Ending, __VA_ARGS__)
// The component is filled before it is handed over, so AddComponent and ReplaceComponent receive
// it complete. ComponentId is consteval, so the name costs no search at run time.
#define PLONKO_DEFINE(Name, name, Class, ...)                                       \
    Class& Entity::name() const { return GetComponent<Class>(ComponentId(#Name)); } \
    Entity Entity::Add##Name(PLONKO_ARGUMENTS(__VA_ARGS__)) const {                 \
        auto component = TakeComponent<Class>(ComponentId(#Name));                  \
        ENGINE_FOR_EACH(PLONKO_FILL, __VA_ARGS__)                                   \
        AddComponent(ComponentId(#Name), std::move(component));                     \
        return *this;                                                               \
    }                                                                               \
    Entity Entity::Replace##Name(PLONKO_ARGUMENTS(__VA_ARGS__)) const {             \
        auto component = TakeComponent<Class>(ComponentId(#Name));                  \
        ENGINE_FOR_EACH(PLONKO_FILL, __VA_ARGS__)                                   \
        ReplaceComponent(ComponentId(#Name), std::move(component));                 \
        return *this;                                                               \
    }
#define FLAG(Name, name) UNIQUE_FLAG(Name, name, is, Is)
// A flag needs no fields, so one static instance serves all entities and SetFlag is given that
// same object each time.
#define UNIQUE_FLAG(Name, name, is, Is)                      \
    Name##Component Entity::name##Component;                 \
    Entity Entity::Is##Name(bool value) const {              \
        SetFlag(ComponentId(#Name), name##Component, value); \
        return *this;                                        \
    }
#include "Game/Entities/Components.inc"

}  // namespace ZazaVediv::Plonko
