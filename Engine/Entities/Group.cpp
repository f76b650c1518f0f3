/*
 * Keeps a group's list in order of arrival and passes each arrival and departure to its
 * collectors. The public events are raised by the pool instead, once all groups are up to date.
 */
#include "Engine/Entities/Group.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Entities/Collector.h"

namespace Engine {

Entity Group::GetSingleEntity() const {
    if (_entities->size() > 1) {
        throw InvalidOperation(
            Text::Format("{0} entities match {1} where there should be one", _entities->size(), _matcher.ToText()));
    }
    return _entities->empty() ? Entity() : _entities->front();
}

std::vector<Entity>& Group::Entities() {
    // A count above 1 means that an EntityList still holds this list. The change then goes to a
    // copy, and the held list becomes _spare, to be overwritten later only if nobody holds it by
    // then.
    if (_entities.use_count() > 1) {
        if (_spare.use_count() > 1) _spare = std::make_shared<std::vector<Entity>>();
        *_spare = *_entities;
        std::swap(_entities, _spare);
    }
    return *_entities;
}

void Group::Enter(Entity entity) {
    Entities().push_back(entity);
    Tell(Trigger::When::Added, entity);
}

void Group::Leave(Entity entity) {
    std::vector<Entity>& entities = Entities();
    // Erasing shifts the rest down, which keeps the order of arrival. The entity must be in the
    // list.
    entities.erase(std::ranges::find(entities, entity));
    Tell(Trigger::When::Removed, entity);
}

void Group::Tell(Trigger::When when, Entity entity) const {
    for (Collector* collector : _collectors) collector->Hear(when, entity);
}

void Group::Clear() {
    Entities().clear();
    _collectors.clear();
    OnEntityAdded.Clear();
    OnEntityRemoved.Clear();
}

}  // namespace Engine
