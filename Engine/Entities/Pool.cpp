/*
 * Stores the entities of one pool and keeps its groups in step with what they carry. A change
 * first updates the record, then walks the groups concerned, whose collectors hear of it at once,
 * and only then raises the events through a Report. Components that were given up are released
 * last, so listeners can still read them. Records come from a list shared by all pools and go back
 * to it when their entity ends; the raised life number is what tells old handles from new ones.
 */
#include "Engine/Entities/Pool.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Text.h"

namespace Engine {

// Records without an entity, of all pools. They stay for good, as handles to ended entities look at them.
std::vector<Pool::EntityRecord*>& Pool::SpareRecords() {
    // Allocated and never deleted, so a pool that is destroyed while the program exits can still
    // hand its records back.
    static auto& records = *new std::vector<EntityRecord*>;
    return records;
}

// Runs at the end of the scope, however that is left: listeners may throw.
template <class Call>
struct AtEnd {
    Call call;
    ~AtEnd() { call(); }
};

// Tells listeners what happened to an entity, once all groups are up to date: they may change anything, this entity
// included. Such changes are reported within the call, so the list serves as a stack.
class Pool::Report {
  public:
    Report(Pool& pool, Entity entity) : _news(pool._news), _first(_news.size()), _entity(entity) {}
    // Cuts off this report's own news, also when a listener threw. Nested reports have ended by
    // then, so nothing of theirs is lost.
    ~Report() { _news.resize(_first); }

    void Add(Group& group, Trigger::When when, int id, EntityComponent& component) {
        if (group.On(when).HasListeners()) _news.push_back({&group, when, id, &component});
    }
    void Send() const {
        // The end is fixed before the first listener runs: nested reports put their news behind it
        // and remove them again.
        for (size_t i = _first, end = _news.size(); i < end; ++i) {
            // Copied out of the list, because a nested report may grow _news and move its memory
            // during the call.
            const auto [group, when, id, component] = _news[i];
            group->On(when).Raise(*group, _entity, id, *component);
        }
    }

  private:
    std::vector<News>& _news;
    size_t _first;
    Entity _entity;
};

Pool::Pool(std::string_view name, std::span<const std::string_view> componentNames,
           std::span<const std::type_info* const> componentTypes)
    : _name(name),
      _names(componentNames),
      _types(componentTypes),
      _used(componentNames.size()),
      _currentById(componentNames.size()),
      _holders(componentNames.size()) {
    if (_names.size() != _types.size() || _names.size() > ComponentSet::kMostIds) {
        throw InvalidArgument(Text::Format("{0}: {1} names for {2} components", name, _names.size(), _types.size()));
    }
}

Pool::~Pool() { Reset(); }

Entity Pool::CreateEntity() {
    auto& spare = SpareRecords();
    if (spare.empty()) spare.push_back(new EntityRecord);
    EntityRecord& record = *spare.back();
    spare.pop_back();
    record.pool = this;
    record.creationIndex = _nextIndex++;
    record.components.resize(_names.size());
    _entities.push_back(&record);
    return Entity(record);
}

void Pool::DestroyEntity(Entity entity) {
    if (!entity || entity._record->pool != this) {
        throw InvalidOperation(Text::Format("{0} does not contain the entity that is to be destroyed", _name));
    }
    EntityRecord& record = *entity._record;
    // From here on all handles to this entity read as destroyed, also in the listeners. They still
    // compare equal to each other, which is how Leave finds the entity in the lists.
    ++record.life;
    std::erase(_entities, &record);
    const ComponentSet carried = std::exchange(record.carried, {});
    // Declared before the report and so run after it: the components stay readable for listeners,
    // and the record can't be given to a new entity while they run.
    const AtEnd release{[&] {
        carried.ForEach([&](int id) { Release(id, *record.components[id]); });
        SpareRecords().push_back(&record);
    }};

    Report report(*this, entity);
    for (Group* group : _current) {
        if (!group->_matcher.Matches(carried)) continue;
        group->Leave(entity);
        // The event names one component, the smallest id that is both carried and named: carrying
        // 3 and 7 with a matcher on 7 and 9 gives 7. A match takes at least one id from _all or
        // _any, so there always is one.
        const int id = (carried & group->_matcher.NamedIds()).First();
        report.Add(*group, Trigger::When::Removed, id, *record.components[id]);
    }
    report.Send();
}

std::shared_ptr<Group> Pool::ShareGroup(const Matcher& matcher) {
    auto group = std::ranges::find(
        _groups, matcher, [](const auto& each) -> auto& { return each->_matcher; });
    if (group == _groups.end()) group = _groups.insert(group, std::make_shared<Group>(matcher));
    // A group that Reset took out of use is still in _groups. It is put to work again here, so
    // references to it stay good.
    if (std::ranges::find(_current, group->get()) == _current.end()) {
        _current.push_back(group->get());
        matcher.NamedIds().ForEach([&](int id) { _currentById.at(id).push_back(group->get()); });
        // Entities that match already enter in order of creation. No event is raised for them, and
        // a Collector being made registers only after this, so it starts out empty.
        for (EntityRecord* record : _entities) {
            if (matcher.Matches(record->carried)) (*group)->Enter(Entity(*record));
        }
    }
    return *group;
}

Entity Pool::GetSingleEntity(int id) {
    // Remembers the group for each id to spare the search through all groups. Reset clears these
    // pointers, so that the next call goes through ShareGroup again.
    Group*& holders = _holders.at(id);
    if (!holders) holders = &GetGroup(Matcher(id, _names.data()));
    return holders->GetSingleEntity();
}

void Pool::Reset() {
    // Groups are emptied and taken out of use before the entities go, so no listener or collector
    // hears of the destruction. Collectors made before a reset stay cut off from their group.
    for (Group* group : _current) group->Clear();
    _current.clear();
    for (auto& groups : _currentById) groups.clear();
    std::ranges::fill(_holders, nullptr);

    while (!_entities.empty()) DestroyEntity(Entity(*_entities.back()));
    for (auto& instances : _used) instances.clear();
    _nextIndex = 0;
}

void Pool::Add(EntityRecord& record, int id, EntityComponent& component) {
    const ComponentSet before = record.carried;
    record.carried.Add(id);
    record.components[id] = &component;
    Regroup(record, before, id, component);
}

void Pool::TellReplaced(EntityRecord& record, int id, EntityComponent& old) {
    // Listeners get a reference to the old instance, so it may be reused only after the report.
    const AtEnd release{[&] { Release(id, old); }};

    const Entity entity(record);
    Report report(*this, entity);
    for (Group* group : _currentById[id]) {
        if (!group->_matcher.Matches(record.carried)) continue;
        // The entity stays in the list and keeps its place; only collectors and listeners see it
        // leave and come back.
        group->Tell(Trigger::When::Removed, entity);
        group->Tell(Trigger::When::Added, entity);
        report.Add(*group, Trigger::When::Removed, id, old);
        report.Add(*group, Trigger::When::Added, id, *record.components[id]);
    }
    report.Send();
}

void Pool::Remove(EntityRecord& record, int id) {
    const ComponentSet before = record.carried;
    EntityComponent& old = *record.components[id];
    const AtEnd release{[&] { Release(id, old); }};
    record.carried.Remove(id);
    Regroup(record, before, id, old);
}

void Pool::Regroup(EntityRecord& record, const ComponentSet& before, int id, EntityComponent& component) {
    const Entity entity(record);
    Report report(*this, entity);
    for (Group* group : _currentById[id]) {
        // Adding can also end a match: with AllOf(2).NoneOf(5), an entity with 2 that gets 5
        // leaves, and Removed is reported with component 5, the one just added.
        const bool wasIn = group->_matcher.Matches(before);
        if (wasIn == group->_matcher.Matches(record.carried)) continue;
        wasIn ? group->Leave(entity) : group->Enter(entity);
        report.Add(*group, wasIn ? Trigger::When::Removed : Trigger::When::Added, id, component);
    }
    report.Send();
}

void Pool::Release(int id, EntityComponent& component) {
    // All entities share the one instance of a flag, so it must be neither deleted nor handed out
    // for refilling.
    if (_flags.Has(id)) return;
    std::unique_ptr<EntityComponent> old(&component);
#ifndef __SANITIZE_ADDRESS__  // which finds a reference to a component that is gone only when its memory is gone too
    _used[id].push_back(std::move(old));
#endif
}

}  // namespace Engine
