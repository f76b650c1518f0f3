/*
 * Carries a ball or hero through its flight by comparing its place with fixed heights in each
 * frame. Show and Reset set up the hidden start, and OnFrame makes the unit solid, then visible
 * and in play, and at last dead. Subclasses join in through IsSolid, EnterPlay and ComeBack.
 */
#include "Game/Battle/Volley/FlyingViewController.h"

#include <cmath>

#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Effects.h"
#include "Game/Entities/Pools.h"

namespace ZazaVediv::Plonko {

// The whole volley has entered the board.
static void TellLastUnit() {
    Pools::sharedInstance().game->CreateEntity().IsLastUnitSpawned(true);
    Pools::sharedInstance().common->CreateEntity().AddMageAnimation("idle");
}

void FlyingViewController::Show() {
    ViewController::Show();
    Collider().isTrigger = true;
    visualGO->SetActive(false);
}

void FlyingViewController::Reset() {
    ViewController::Reset();
    // Left true, it would make the next flight skip its whole entry: no solid collider, no
    // picture, no EnterPlay.
    _isActiveInGame = false;
    Collider().isTrigger = true;
    visualGO->SetActive(false);
}

void FlyingViewController::OnFrame() {
    const Entity unit = Linked();
    if (!unit || unit.isDead()) return;

    const Engine::Vec2 velocity = Body().Velocity();
    // A zero velocity has no direction to point in.
    if (velocity != Engine::Vec2()) Effects::Point(Object(), velocity);

    const Engine::Vec3 place = Object().Position();
    const bool isBetweenWalls = std::abs(place.x) < Constants::ACTIVATE_UNIT_THRESHOLD_X;
    if (!_isActiveInGame && isBetweenWalls) {
        if (place.y > Constants::UNIT_TRIGGER_Y) Collider().isTrigger = !IsSolid();
        if (place.y > Constants::ACTIVATE_UNIT_THRESHOLD_Y) {
            _isActiveInGame = true;
            visualGO->SetActive(true);
            EnterPlay();
            if (unit.isLastUnit()) TellLastUnit();
        }
    }
    // Both tests are needed to spare a unit that is still climbing in from below.
    if (_isActiveInGame && velocity.y < 0 && place.y < Constants::DEACTIVATE_UNIT_THRESHOLD_Y) {
        ComeBack();
        unit.IsDead(true);
        visualGO->SetActive(false);
    }
}

}  // namespace ZazaVediv::Plonko
