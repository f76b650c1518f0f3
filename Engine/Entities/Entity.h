#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Entities/ComponentSet.h"
#include "Engine/Entities/EntityComponent.h"

namespace Engine {

class Pool;

// An entity of the battle: a set of components. This is a handle: copy it freely and keep it as long as you like. Once
// the entity is destroyed the handle has no components, and it never refers to a later entity. Reading or removing a
// missing component throws, and so does adding one to a destroyed entity.
class Entity {
  public:
    // No entity at all.
    Entity() = default;

    // Tells whether the entity is in its pool.
    explicit operator bool() const { return _record && _record->life == _life; }
    friend bool operator==(const Entity&, const Entity&) = default;

    // Counts the entities of a pool from 0, in the order made.
    int CreationIndex() const { return Record().creationIndex; }

    // The ids of all components; none once the entity is destroyed.
    ComponentSet Carried() const { return *this ? _record->carried : ComponentSet(); }
    bool HasComponent(int id) const { return *this && _record->carried.Has(id); }
    EntityComponent& GetComponent(int id) const {
        if (!HasComponent(id)) Fail(id, "is not there");
        return *_record->components[id];
    }
    void RemoveComponent(int id) const;

    // The component as the type that the id stands for in its own pool; in another pool this throws.
    template <class Component>
    Component& GetComponent(int id) const {
        EntityComponent& component = GetComponent(id);
        if (typeid(component) != typeid(Component)) Fail(id, "is of another kind");
        return static_cast<Component&>(component);
    }
    // An instance for this id to be filled and handed to one of the next two. All its fields may hold old values.
    template <class Component>
    std::unique_ptr<Component> TakeComponent(int id) const {
        std::unique_ptr<EntityComponent> used = TakeUsed(id, typeid(Component));
        return std::unique_ptr<Component>(used ? static_cast<Component*>(used.release()) : new Component);
    }
    void AddComponent(int id, std::unique_ptr<EntityComponent> component) const;
    // Adds the component, or swaps its values into the existing one, so that references to that stay valid.
    template <class Component>
    void ReplaceComponent(int id, std::unique_ptr<Component> component) const {
        if (!HasComponent(id)) return AddComponent(id, std::move(component));
        std::swap(GetComponent<Component>(id), *component);
        TellReplaced(id, std::move(component));
    }

    // Adds or removes a component without data, of which all entities share one instance. Does nothing when the entity
    // is in that state already, so the flags of a destroyed entity may be cleared.
    void SetFlag(int id, EntityComponent& flag, bool value) const;

  private:
    friend class Pool;

    // The storage of an entity. Records are reused but never freed, so a handle can always check whether its entity
    // exists.
    struct EntityRecord {
        uint32_t life = 0;  // which of the entities that lived here this is
        int creationIndex = 0;
        Pool* pool = nullptr;
        ComponentSet carried;
        std::vector<EntityComponent*> components;  // by id
    };

    explicit Entity(EntityRecord& record) : _record(&record), _life(record.life) {}
    EntityRecord& Record() const {
        if (!*this) throw InvalidOperation("the entity is destroyed");
        return *_record;
    }
    void TellReplaced(int id, std::unique_ptr<EntityComponent> old) const;
    std::unique_ptr<EntityComponent> TakeUsed(int id, const std::type_info& type) const;
    // Throws where the id stands for another class in this pool.
    void CheckType(int id, const std::type_info& type) const;
    [[noreturn]] void Fail(int id, std::string_view what) const;

    EntityRecord* _record = nullptr;
    uint32_t _life = 0;
};

}  // namespace Engine
