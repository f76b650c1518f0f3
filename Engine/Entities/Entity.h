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

// A thing of the battle, which is what its components say. This is a handle: copy it freely and keep it as long as you
// like. Once the entity is destroyed it carries nothing, and it never stands for a later one. Adding to it, replacing
// or reading what is not there throws.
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
    // Adds the component, or puts its values in the place of the old ones: a reference to the entity's component goes
    // on to be one.
    template <class Component>
    void ReplaceComponent(int id, std::unique_ptr<Component> component) const {
        if (!HasComponent(id)) return AddComponent(id, std::move(component));
        std::swap(GetComponent<Component>(id), *component);
        TellReplaced(id, std::move(component));
    }

    // Gives or takes a component whose presence says everything; all entities share its one instance. Does nothing
    // where it already is as wanted, so a destroyed entity may lose a flag.
    void SetFlag(int id, EntityComponent& flag, bool value) const;

  private:
    friend class Pool;

    // Where an entity lives. Records are used again and again and never given back, so a handle may always look.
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
