/*
 * Keeps a body's velocity and gathered force, and has it listed with Physics while it is enabled.
 * Disabling clears both, so nothing carries over.
 */
#include "Engine/Physics/Body.h"

#include "Engine/Physics/Physics.h"

namespace Engine {

Vec2 Body::Velocity() const { return {static_cast<float>(_velocity.x), static_cast<float>(_velocity.y)}; }
void Body::SetVelocity(Vec2 velocity) { _velocity = {velocity.x, velocity.y}; }
void Body::AddForce(Vec2 force) { _force += force; }

void Body::OnEnable() { Physics::Add(*this); }
void Body::OnDisable() {
    Physics::Remove(*this);
    _velocity = {};
    _force = {};
}

}  // namespace Engine
