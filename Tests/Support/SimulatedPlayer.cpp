#include "Tests/Support/SimulatedPlayer.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Values/UiContext.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using Engine::Vec2;

namespace {

Engine::EntityList Enemies(const HeadlessBattle& battle) {
    return battle.Game().GetGroup(GameMatcher::Enemy).GetEntities();
}

Vec2 Towards(float degrees) { return {std::cos(Engine::Radians(degrees)), std::sin(Engine::Radians(degrees))}; }

Vec2 AimRandom(const HeadlessBattle&, Engine::Random& random) { return Towards(random.Float(8, 172)); }

Vec2 AimLowest(const HeadlessBattle& battle, Engine::Random& random) {
    Entity lowest;
    for (const Entity enemy : Enemies(battle)) {
        if (!lowest || GridUtils::GetBottomIndexY(enemy) > GridUtils::GetBottomIndexY(lowest)) lowest = enemy;
    }
    if (!lowest) return AimRandom(battle, random);
    return (GridUtils::GetWorldGridPosition(lowest.node().indices).XY() - battle.LaunchPlace()).Normalized();
}

int HitsOnWay(Vec2 from, Vec2 direction) {
    constexpr int kBounces = 6;
    constexpr float kBallRadius = 1.11f / 2;
    constexpr float kNearWall = -3;
    int hits = 0;
    for (int i = 0; i < kBounces; ++i) {
        const auto hit = Engine::Physics::Cast(from, direction, kBallRadius, "Unit");
        if (!hit) break;
        if (hit->other.Object().layer == "EnemySoft") hits += hit->center.y < kNearWall ? 2 : 1;
        direction = direction - hit->normal * (2 * Dot(direction, hit->normal));
        from = hit->center;
    }
    return hits;
}

Vec2 AimBest(const HeadlessBattle& battle, Engine::Random&) {
    constexpr int kTries = 60;
    Vec2 best;
    int most = -1;
    for (int i = 0; i < kTries; ++i) {
        const Vec2 direction = Towards(8 + 164.0f * static_cast<float>(i) / (kTries - 1));
        if (const int hits = HitsOnWay(battle.LaunchPlace(), direction); hits > most) {
            most = hits;
            best = direction;
        }
    }
    return best;
}

}  // namespace

SimulatedPlayer::SimulatedPlayer(std::string_view policy) {
    if (policy == "aim-random") _aim = AimRandom;
    else if (policy == "aim-lowest") _aim = AimLowest;
    else if (policy == "aim-best") _aim = AimBest;
    else throw Engine::InvalidArgument("there is no policy " + std::string(policy));
}

void SimulatedPlayer::Act(HeadlessBattle& battle, Engine::Random& random) const {
    const GameStatus status = battle.Status();
    if (status == GameStatus::WAITING_INPUT && !Enemies(battle).empty()) battle.Shoot(_aim(battle, random));
    else if (status == GameStatus::PLAYER_ATTACKING && ReadUi("endAttack.status") == "True") battle.CallBack();
    else battle.Run(1);
}
