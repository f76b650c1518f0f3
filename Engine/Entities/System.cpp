/*
 * Takes the collected entities, drops those that do not match the optional matcher, and runs the
 * system only when some are left.
 */
#include "Engine/Entities/System.h"

namespace Engine {

ReactiveSystem::ReactiveSystem(Pool& pool, const Trigger& trigger, std::optional<Matcher> ensure)
    : _collector(pool, trigger), _ensure(std::move(ensure)) {}

void ReactiveSystem::ExecuteCollected() {
    _collector.MoveTo(_entities);
    if (_ensure) std::erase_if(_entities, [&](const Entity& entity) { return !_ensure->Matches(entity.Carried()); });
    if (!_entities.empty()) Execute(_entities);
}

}  // namespace Engine
