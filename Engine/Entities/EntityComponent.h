#pragma once

namespace Engine {

// A piece of an entity's state. Instances go round: what one entity gives up, the next one of its pool gets.
struct EntityComponent {
    EntityComponent() = default;
    EntityComponent(const EntityComponent&) = delete;
    EntityComponent& operator=(const EntityComponent&) = delete;
    virtual ~EntityComponent() = default;
};

}  // namespace Engine
