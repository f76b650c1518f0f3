#pragma once

#include <memory>
#include <vector>

#include "Engine/Entities/Entity.h"
#include "Engine/Entities/Matcher.h"

namespace Engine {

class Group;
class Pool;

// Notes which entities entered or left a group since it was last emptied, each once and in that order.
class Collector {
  public:
    Collector(Pool& pool, const Trigger& trigger);
    Collector(const Collector&) = delete;
    Collector& operator=(const Collector&) = delete;
    ~Collector();

    bool IsEmpty() const { return _entities.empty(); }
    void Clear() { _entities.clear(); }
    // Empties the collector into a list whose memory it takes over.
    void MoveTo(std::vector<Entity>& entities) {
        entities.clear();
        entities.swap(_entities);
    }

  private:
    friend class Group;

    void Hear(Trigger::When when, Entity entity);

    std::shared_ptr<Group> _group;
    Trigger::When _when;
    std::vector<Entity> _entities;
};

}  // namespace Engine
