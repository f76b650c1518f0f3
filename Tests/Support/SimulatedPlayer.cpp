#include "Tests/Support/SimulatedPlayer.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/GridUtils.h"
#include "Game/DataBinding/UiContext.h"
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

int HitsOnWay(Vec2 from, Vec2 direction, int legs) {
    constexpr float kBallRadius = 1.11f / 2;
    constexpr float kNearWall = -3;
    int hits = 0;
    for (int i = 0; i < legs; ++i) {
        const auto hit = Engine::Physics::Cast(from, direction, kBallRadius, "Unit");
        if (!hit) break;
        if (hit->other.Object().layer == "EnemySoft") hits += hit->center.y < kNearWall ? 2 : 1;
        direction = direction - hit->normal * (2 * Dot(direction, hit->normal));
        from = hit->center;
    }
    return hits;
}

// The direction in degrees that hits most on the first legs of its way; "first" is where the search begins.
float Search(const HeadlessBattle& battle, int legs, int first = 0) {
    constexpr int kTries = 60;
    float best = 90;
    int most = -1;
    for (int i = 0; i < kTries; ++i) {
        const float degrees = 8 + 164.0f * static_cast<float>((first + i) % kTries) / (kTries - 1);
        if (const int hits = HitsOnWay(battle.LaunchPlace(), Towards(degrees), legs); hits > most) {
            most = hits;
            best = degrees;
        }
    }
    return best;
}

Vec2 AimBest(const HeadlessBattle& battle, Engine::Random&) { return Towards(Search(battle, 6)); }

Vec2 AimHuman(const HeadlessBattle& battle, Engine::Random& random) {
    constexpr float kError = 4;
    const float degrees = Search(battle, 2, random.Int(0, 60)) + random.Float(-kError, kError);
    return Towards(std::clamp(degrees, 8.0f, 172.0f));
}

}  // namespace

SimulatedPlayer::SimulatedPlayer(std::string_view policy) {
    if (policy == "aim-random") _aim = AimRandom;
    else if (policy == "aim-lowest") _aim = AimLowest;
    else if (policy == "aim-best") _aim = AimBest;
    else if (policy == "aim-human") _aim = AimHuman;
    else throw Engine::InvalidArgument("there is no policy " + std::string(policy));
}

void SimulatedPlayer::Act(HeadlessBattle& battle, Engine::Random& random) const {
    const GameStatus status = battle.Status();
    if (status == GameStatus::WAITING_INPUT && !Enemies(battle).empty()) battle.Shoot(_aim(battle, random));
    else if (status == GameStatus::PLAYER_ATTACKING && ReadUi("endAttack.status") == "True") battle.CallBack();
    else battle.Run(1);
}
