/*
 * Checks what a handle is asked to do, then leaves the work to the pool that its record names. A
 * component released from its unique_ptr here belongs to the pool from then on.
 */
#include "Engine/Entities/Entity.h"

#include "Engine/Core/Text.h"
#include "Engine/Entities/Pool.h"

namespace Engine {

void Entity::RemoveComponent(int id) const {
    if (!HasComponent(id)) Fail(id, "is not there");
    _record->pool->Remove(*_record, id);
}

std::unique_ptr<EntityComponent> Entity::TakeUsed(int id, const std::type_info& type) const {
    // Has to come first: TakeComponent casts the used instance without a check of its own, and a
    // destroyed entity throws here.
    CheckType(id, type);
    auto& used = _record->pool->_used[id];
    if (used.empty()) return nullptr;
    auto component = std::move(used.back());
    used.pop_back();
    return component;
}

void Entity::AddComponent(int id, std::unique_ptr<EntityComponent> component) const {
    if (Record().carried.Has(id)) Fail(id, "is there already");
    _record->pool->Add(*_record, id, *component.release());
}

void Entity::TellReplaced(int id, std::unique_ptr<EntityComponent> old) const {
    _record->pool->TellReplaced(*_record, id, *old.release());
}

void Entity::SetFlag(int id, EntityComponent& flag, bool value) const {
    // A destroyed entity counts as carrying nothing, so clearing ends here, while setting goes on
    // to CheckType, which throws.
    if (HasComponent(id) == value) return;
    CheckType(id, typeid(flag));
    Pool& pool = *_record->pool;
    if (!value) return pool.Remove(*_record, id);
    // Marked before the add, as a listener may remove the flag at once, and Release would then
    // keep the shared instance as a used one.
    pool._flags.Add(id);
    pool.Add(*_record, id, flag);
}

void Entity::CheckType(int id, const std::type_info& type) const {
    const auto types = Record().pool->_types;
    if (static_cast<size_t>(id) >= types.size() || *types[id] != type) Fail(id, "is of another kind");
}

void Entity::Fail(int id, std::string_view what) const {
    // Asked first, since the record may be null or already serve another entity.
    if (!*this) throw InvalidOperation(Text::Format("component {0} of a destroyed entity {1}", id, what));
    const Pool& pool = *_record->pool;
    throw InvalidOperation(Text::Format("{0} of entity {1} in {2} {3}",
                                        static_cast<size_t>(id) < pool._names.size() ? pool._names[id] : "?",
                                        _record->creationIndex, pool._name, what));
}

}  // namespace Engine
