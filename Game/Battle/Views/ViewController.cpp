/*
 * Joins an entity to its scene object and passes position, visibility and animation on to that
 * object. Positions are local, so they count from the parent. Collider and body are looked up
 * once, the animator at each call.
 */
#include "Game/Battle/Views/ViewController.h"

#include "Engine/Entities/EntityLink.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"

namespace ZazaVediv::Plonko {

Engine::Vec3 ViewController::Position() const { return Object().LocalPosition(); }
void ViewController::SetPosition(Engine::Vec3 position) { Object().SetLocalPosition(position); }

void ViewController::OnCreate() {
    // Either may be null: Show allows for a missing collider, while Collider() and Body() insist
    // on theirs.
    _collider = Object().Get<Engine::Collider>();
    _body = Object().Get<Engine::Body>();
}

void ViewController::Link(Engine::Entity entity) { Object().Get<Engine::EntityLink>()->Link(entity); }
Engine::Entity ViewController::Linked() const { return Engine::EntityLink::Find(Object()); }

void ViewController::Show() {
    Object().SetActive(true);
    if (_collider) _collider->SetEnabled(true);  // the last entity may have left as a ghost
}
// Only cuts the link; hiding the object or giving it back is left to others.
void ViewController::Reset() { Object().Get<Engine::EntityLink>()->Unlink(); }

void ViewController::Animate(std::string_view trigger) {
    if (Engine::Animator* animator = Animator()) animator->SetTrigger(trigger);
}

void ViewController::ResetTrigger(std::string_view trigger) {
    if (Engine::Animator* animator = Animator()) animator->ResetTrigger(trigger);
}

// Not stored, because an enemy's look is swapped beneath this object and may bring another
// animator.
Engine::Animator* ViewController::Animator() const { return Object().GetInChildren<Engine::Animator>(); }

}  // namespace ZazaVediv::Plonko
