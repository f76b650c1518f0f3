/*
 * Hands each call to the systems in the order they were added; a row with a collector runs only
 * when that holds entities which pass the row's matcher, the others in every pass.
 */
#include "Engine/Entities/Systems.h"

namespace Engine {

void Systems::Add(std::unique_ptr<System> system) { _rows.push_back({std::move(system), nullptr, {}, {}}); }

void Systems::Add(std::unique_ptr<System> system, Pool& pool, const Trigger& trigger, std::optional<Matcher> ensure) {
    _rows.push_back({std::move(system), std::make_unique<Collector>(pool, trigger), std::move(ensure), {}});
}

void Systems::Initialize() {
    for (Row& row : _rows) row.system->Initialize();
}

void Systems::Execute() {
    for (Row& row : _rows) {
        if (!row.collector || !row.collector->IsEmpty()) row.Execute();
    }
}

void Systems::TearDown() {
    for (Row& row : _rows) row.system->TearDown();
}

void Systems::ClearReactiveSystems() {
    for (Row& row : _rows) {
        if (row.collector) row.collector->Clear();
    }
}

void Systems::Row::Execute() {
    if (collector) {
        collector->MoveTo(collected);
        if (ensure) std::erase_if(collected, [&](const Entity& entity) { return !ensure->Matches(entity.Carried()); });
        // The collector was not empty, but the matcher may have dropped everything: with three
        // collected and none matching, the system does not run.
        if (collected.empty()) return;
    }
    system->Execute(collected);
}

}  // namespace Engine
