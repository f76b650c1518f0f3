/*
 * Subscribes to the finger events in a table and writes each touch into the input pool as a new
 * entity. The table pairs an event with the method that stores the finger, so one loop serves them
 * all. The connections stay in the controller, and dropping them ends the handlers.
 */
#include "Game/Battle/Touch/InputController.h"

#include "Engine/Input/Input.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {
namespace {

using AddFinger = Entity (Entity::*)(Engine::Finger) const;

constexpr struct {
    Engine::Event<const Engine::Finger&>& event;
    AddFinger add;
} kTouches[] = {
    {Engine::Input::OnFingerDown, &Entity::AddFingerDown},
    {Engine::Input::OnFingerUp, &Entity::AddFingerUp},
    {Engine::Input::OnFingerDrag, &Entity::AddFingerDrag},
    {Engine::Input::OnFingerSwipe, &Entity::AddFingerSwipe},
    {Engine::Input::OnFingerHeldDown, &Entity::AddFingerHeldDown},
    {Engine::Input::OnFingerHeldUp, &Entity::AddFingerHeldUp},
    {Engine::Input::OnFingerSet, &Entity::AddFingerSet},
};

}  // namespace

void InputController::OnEnable() {
    for (const auto& [event, add] : kTouches) {
        _connections.push_back(event.Subscribe(this, [add = add](const Engine::Finger& finger) {
            const Entity touch = Pools::sharedInstance().input->CreateEntity();
            // The flags go on before the finger itself, so whatever reacts to the finger finds
            // them set.
            touch.IsInsideGameArea(gameArea.Contains(finger.WorldPosition()))
                .IsOnGUI(finger.isOverInterface)
                .IsInputDestroy(true);
            (touch.*add)(finger);
        }));
    }
}

}  // namespace ZazaVediv::Plonko
