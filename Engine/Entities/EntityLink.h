#pragma once

#include "Engine/Entities/Entity.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Ties a scene object to the entity that it shows, so that a contact finds whom it hit. A template may carry it
// unlinked.
class EntityLink : public Component {
  public:
    void Link(Entity entity) { _entity = entity; }
    void Unlink() { _entity = {}; }

    // The entity linked to this object or to the nearest one above it that has a link; no entity without one.
    static Entity Find(const SceneObject& object);

  private:
    Entity _entity;
};

}  // namespace Engine
