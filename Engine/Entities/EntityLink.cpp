/*
 * Finds the entity behind a scene object, with an empty handle for no link.
 */
#include "Engine/Entities/EntityLink.h"

#include "Engine/Scene/SceneObject.h"

namespace Engine {

Entity EntityLink::Find(const SceneObject& object) {
    const EntityLink* link = object.GetInParents<EntityLink>();
    return link ? link->_entity : Entity();
}

}  // namespace Engine
