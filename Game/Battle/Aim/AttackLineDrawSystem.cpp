#include "Game/Battle/Aim/AttackLineDrawSystem.h"

#include <numeric>
#include <utility>

#include "Engine/Graphics/Screen.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Aim/AttackLineController.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Turn.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::Vec2, Engine::Vec3;

constexpr float kBallRadius = 1.11f / 2;
// The camera looks at the board from here.
constexpr float kCameraZ = -10;
// A finger that moved so far in the player's turn means to aim.
constexpr float kRestlessFinger = 60;
constexpr float kTopOfBoard = 11.6f;

Vec3 DirectionOf(Vec3 way) { return way.Length() > 0.00001f ? way.Normalized() : Vec3(); }

}  // namespace

void AttackLineDrawSystem::Execute(Engine::Entities touches) {
    for (const Entity touch : touches) {
        const bool inside = touch.isInsideGameArea();
        if (touch.hasFingerDown()) {
            if (!touch.isOnGUI()) Press(touch.fingerDown().finger);
        } else if (touch.hasFingerUp()) {
            Release(touch.fingerUp().finger, inside);
        } else if (IsAiming(touch.fingerSet().finger)) {
            // In every frame, so that the aim gets to a finger that rests.
            Aim(touch.fingerSet().finger, inside);
        } else {
            // A shot that was still in the air can end the turn, and the stage with it.
            ToggleAttackLines(false);
        }
    }
}

void AttackLineDrawSystem::Press(const Engine::Finger& finger) {
    const bool isOnBoard = finger.WorldPosition().y < kTopOfBoard;
    const bool aims = isOnBoard && Engine::TouchRouter::IsMeant() && !Turn::Is(pool, GameStatus::PLAYER_ATTACKING);
    _gesture = aims ? Gesture::Aims : Gesture::MayAim;
    _restingPlace.reset();
    _screenPositions.clear();
}

bool AttackLineDrawSystem::IsAiming(const Engine::Finger& finger) {
    if (!Turn::Is(pool, GameStatus::WAITING_INPUT)) return false;
    if (_gesture == Gesture::MayAim) {
        if (!_restingPlace) _restingPlace = finger.position;
        if ((finger.position - *_restingPlace).Length() > kRestlessFinger) _gesture = Gesture::Aims;
    }
    return _gesture == Gesture::Aims;
}

void AttackLineDrawSystem::Aim(const Engine::Finger& finger, bool inside) {
    if (!inside) {
        ToggleAttackLines(false);
        return;
    }
    RecordScreenPosition(finger);
    Draw();
}

void AttackLineDrawSystem::Release(const Engine::Finger& finger, bool inside) {
    const bool hasAimed = std::exchange(_gesture, Gesture::None) == Gesture::Aims;
    const bool launches = inside && hasAimed && Turn::Is(pool, GameStatus::WAITING_INPUT);
    // It came and went too quickly to have been seen over the board.
    if (launches && _screenPositions.empty()) Aim(finger, inside);
    ToggleAttackLines(false);
    // A volley without a direction would stay where it is for good.
    if (launches && pool.gameData().attackDirection != Vec3()) pool.IsAttackStart(true);
}

void AttackLineDrawSystem::ToggleAttackLines(bool value) {
    for (const Entity line : pool.GetGroup(GameMatcher::AttackLine).GetEntities()) {
        line.attackLine().controller->Toggle(value);
    }
}

void AttackLineDrawSystem::RecordScreenPosition(const Engine::Finger& finger) {
    _screenPositions.push_back(finger.position);
    if (static_cast<int>(_screenPositions.size()) > Constants::INPUT_SMOOTHING) {
        _screenPositions.erase(_screenPositions.begin());
    }
}

Vec2 AttackLineDrawSystem::GetScreenPosition() const {
    return std::accumulate(_screenPositions.begin(), _screenPositions.end(), Vec2()) /
           static_cast<float>(_screenPositions.size());
}

void AttackLineDrawSystem::Draw() {
    const Vec3 start = pools.common->magePosition().position + Constants::ATTACK_LINE_DIFF;
    // Pixels, with the figure's distance from the camera as z. Normalising keeps z, so the closer the finger is to the
    // figure, the shorter is the direction's x-y part and the slower the launch.
    const Vec3 way = Vec3(GetScreenPosition()) - Vec3(Engine::Screen::FromWorld(start.XY()), start.z - kCameraZ);
    pool.gameData().attackDirection = DirectionOf(way);
    DrawLines(start, way);
}

void AttackLineDrawSystem::DrawLines(Vec3 start, Vec3 direction) {
    bool goesOn = true;
    for (const Entity entity : pool.GetGroup(GameMatcher::AttackLine).GetEntities()) {
        AttackLineController& line = *entity.attackLine().controller;
        if (!goesOn) {
            line.Toggle(false);
            continue;
        }
        goesOn = false;
        const auto hit = Engine::Physics::Cast(start.XY(), direction.XY(), kBallRadius, "Unit");
        if (!hit) continue;
        start.z = Constants::ATTACK_LINE_Z;
        line.Toggle(true);
        const Vec3 end(hit->center, Constants::ATTACK_LINE_Z);
        line.Draw(start, end, Vec3(DirectionOf(direction).XY() * kBallRadius));

        const Vec3 normal(hit->normal);
        direction = direction - normal * (2 * Dot(direction.XY(), hit->normal));
        start = end + DirectionOf(direction) * kBallRadius;
        goesOn = hit->other.Object().tag != "AttackLineWall";
    }
}

}  // namespace ZazaVediv::Plonko
