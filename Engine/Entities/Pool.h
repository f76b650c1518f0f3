#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "Engine/Entities/Entity.h"
#include "Engine/Entities/Group.h"

namespace Engine {

// Entities that belong together, the kinds of component that they can carry, and the groups that follow them. Every
// change reaches the groups, their listeners and the reactive systems before the call that made it returns.
class Pool {
  public:
    // Both tables are by component id and have to outlive the pool.
    Pool(std::string_view name, std::span<const std::string_view> componentNames,
         std::span<const std::type_info* const> componentTypes);
    Pool(const Pool&) = delete;
    Pool& operator=(const Pool&) = delete;
    ~Pool();

    const std::string& Name() const { return _name; }
    int TotalComponents() const { return static_cast<int>(_names.size()); }
    int Count() const { return static_cast<int>(_entities.size()); }

    Entity CreateEntity();
    // Takes the entity out of all groups and ends it. Throws unless it lives in this pool.
    void DestroyEntity(Entity entity);

    // The group of the matcher, which follows the pool from the first question on.
    Group& GetGroup(const Matcher& matcher) { return *ShareGroup(matcher); }
    std::shared_ptr<Group> ShareGroup(const Matcher& matcher);
    // The one entity with this component, no entity when there is none; throws when there are several.
    Entity GetSingleEntity(int id);

    // Empties all groups, drops their listeners and collectors, destroys every entity and counts from 0 again. A group
    // fills again once it is asked for.
    void Reset();

  private:
    friend class Entity;
    using EntityRecord = Entity::EntityRecord;

    // A change that the listeners of a group still have to hear of.
    struct News {
        Group* group;
        Trigger::When when;
        int id;
        EntityComponent* component;
    };
    class Report;

    static std::vector<EntityRecord*>& SpareRecords();
    void Add(EntityRecord& record, int id, EntityComponent& component);
    void TellReplaced(EntityRecord& record, int id, EntityComponent& old);
    void Remove(EntityRecord& record, int id);
    // Moves the entity in and out of groups after it gained or lost the component.
    void Regroup(EntityRecord& record, const ComponentSet& before, int id, EntityComponent& component);
    void Release(int id, EntityComponent& component);

    std::string _name;
    std::span<const std::string_view> _names;
    std::span<const std::type_info* const> _types;
    int _nextIndex = 0;
    std::vector<EntityRecord*> _entities;
    ComponentSet _flags;                                               // ids whose instance all entities share
    std::vector<std::vector<std::unique_ptr<EntityComponent>>> _used;  // instances to be taken again, by id

    std::vector<std::shared_ptr<Group>> _groups;    // all ever asked for
    std::vector<Group*> _current;                   // those asked for since the last clearing
    std::vector<std::vector<Group*>> _currentById;  // the same, by each id that they name
    std::vector<Group*> _holders;                   // the groups of a single component, by its id
    std::vector<News> _news;
};

}  // namespace Engine
