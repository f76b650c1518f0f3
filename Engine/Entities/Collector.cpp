#include "Engine/Entities/Collector.h"

#include <algorithm>

#include "Engine/Entities/Group.h"
#include "Engine/Entities/Pool.h"

namespace Engine {

Collector::Collector(Pool& pool, const Trigger& trigger)
    : _group(pool.ShareGroup(trigger.matcher)), _when(trigger.when) {
    _group->_collectors.push_back(this);
}

Collector::~Collector() { std::erase(_group->_collectors, this); }

void Collector::Hear(Trigger::When when, Entity entity) {
    // Mostly a handful of entities, and the one that changes again is the latest.
    if (when == _when && std::find(_entities.rbegin(), _entities.rend(), entity) == _entities.rend()) {
        _entities.push_back(entity);
    }
}

}  // namespace Engine
