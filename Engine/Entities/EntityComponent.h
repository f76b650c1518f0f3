#pragma once

namespace Engine {

// A piece of an entity's state. Instances go round: what one entity gives up, the next one of its pool gets.
struct EntityComponent {
    EntityComponent() = default;
    virtual ~EntityComponent() = default;

  protected:
    // For a component that is replaced; copies are made by nobody.
    EntityComponent(EntityComponent&&) = default;
    EntityComponent& operator=(EntityComponent&&) = default;
};

}  // namespace Engine
