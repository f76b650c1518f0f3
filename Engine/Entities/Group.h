#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Entities/Entity.h"
#include "Engine/Entities/Matcher.h"

namespace Engine {

class Collector;

// The entities of a group as they were when it was asked. Create, destroy and change entities while walking it.
class EntityList {
  public:
    explicit EntityList(std::shared_ptr<const std::vector<Entity>> entities) : _entities(std::move(entities)) {}

    auto begin() const { return _entities->begin(); }
    auto end() const { return _entities->end(); }
    size_t size() const { return _entities->size(); }
    bool empty() const { return _entities->empty(); }
    const Entity& operator[](size_t index) const { return (*_entities)[index]; }

  private:
    std::shared_ptr<const std::vector<Entity>> _entities;
};

// All entities of a pool that a matcher selects, in the order in which they came to match. The pool keeps it up to date
// and never moves it, so systems may hold a reference.
class Group {
  public:
    explicit Group(const Matcher& matcher) : _matcher(matcher) {}

    int Count() const { return static_cast<int>(_entities->size()); }
    EntityList GetEntities() const { return EntityList(_entities); }
    // No entity when the group is empty; throws when it holds more than one.
    Entity GetSingleEntity() const;

    // An entity came or left; raised inside the call that caused it. Replacing a component that the matcher names
    // raises both, the old component leaving and the new one coming. A field written in place raises nothing.
    using Change = Event<Group&, Entity, int /*id*/, EntityComponent&>;
    Change OnEntityAdded;
    Change OnEntityRemoved;

  private:
    friend class Collector;
    friend class Pool;

    const Change& On(Trigger::When when) const {
        return when == Trigger::When::Added ? OnEntityAdded : OnEntityRemoved;
    }

    // The list for changing: whoever walks it at the moment keeps the one that it began with.
    std::vector<Entity>& Entities();
    void Enter(Entity entity);
    void Leave(Entity entity);
    void Tell(Trigger::When when, Entity entity) const;
    void Clear();

    Matcher _matcher;
    std::shared_ptr<std::vector<Entity>> _entities = std::make_shared<std::vector<Entity>>();
    std::shared_ptr<std::vector<Entity>> _spare = std::make_shared<std::vector<Entity>>();
    std::vector<Collector*> _collectors;
};

}  // namespace Engine
