/*
 * Predicts where a ball will go by geometry alone, without running a frame of the game. The
 * constructor copies the bounds of three walls and of the enemies that are not dead; Launched
 * makes a ball at the battle's launch place, and each call of Fly takes it to its next bounce. The
 * copy does not follow the battle, and Fly takes no health away: a caller that wants a monster
 * gone has to call Remove.
 */
#include "Tests/Support/BoardInMind.h"

#include <cmath>
#include <limits>

#include "Engine/Physics/Collider.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/Views/ViewController.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
namespace Flight = Engine::Flight;

namespace {

constexpr double kBallRadius = 1.11 / 2;
constexpr double kHome = -8;  // a ball that falls below is back

Flight::Box BoxOf(const Engine::Collider& collider) {
    const Engine::Rect bounds = collider.Bounds();
    return {bounds.Min().x, bounds.Min().y, bounds.Max().x, bounds.Max().y};
}

// It strikes the wall with every cell that it covers, and matters more the sooner it gets there; an archer shoots every
// turn until then. Who carries the chest does no harm, but would take it along.
double DangerOf(Entity enemy) {
    constexpr double kArcher = 3, kChest = 0.5;
    if (enemy.carriesChest()) return kChest;
    const EnemyData& data = enemy.enemy().data;
    const int rows = GridUtils::kBoard.height - 1 - GridUtils::GetBottomIndexY(enemy);
    const double turns = std::ceil(rows / static_cast<double>(data.speed));
    // A monster of 2 by 1 cells, 5 rows up at speed 2, needs ceil(2.5) = 3 turns, so blow is 2 * 3
    // / (1 + 3) = 1.5. With damage 10 that makes 15, or 45 for an archer.
    const double blow = static_cast<double>(data.size.width * data.size.height) * 3 / (1 + turns);
    return data.damage * (blow + (enemy.isRangedEnemy() ? kArcher : 0));
}

}  // namespace

BoardInMind::BoardInMind(const HeadlessBattle& battle) : _start(battle.LaunchPlace()) {
    for (const char* wall : {"LeftWall", "RightWall", "TopWall"}) {
        _obstacles.push_back({BoxOf(*Engine::Scene::Find(wall)->Get<Engine::Collider>())});
    }
    for (const Entity enemy : battle.Game().GetGroup(GameMatcher::Enemy.NoneOf(GameMatcher::Dead)).GetEntities()) {
        _obstacles.push_back({BoxOf(enemy.view().controller->Collider()), static_cast<double>(enemy.health().value),
                              enemy.isShield(), DangerOf(enemy)});
    }
}

BoardInMind::Ball BoardInMind::Launched(double degrees, double behind) const {
    const double angle = degrees * (Engine::kPi / 180);
    return {{{_start.x, _start.y}, {std::cos(angle), std::sin(angle)}, kBallRadius}, behind};
}

bool BoardInMind::Fly(Ball& ball) {
    // hurt points into _obstacles, so it has to be used before Remove shifts the elements behind
    // the erased one.
    ball.hurt = nullptr;
    Flight::Circle& circle = ball.circle;
    Obstacle* next = nullptr;
    // Only a falling ball can come home. From y = 2 with a vertical velocity of -0.5 that takes
    // (-8 - 2) / -0.5 = 20, and an obstacle counts only if it is touched sooner.
    double way =
        circle.velocity.y < 0 ? (kHome - circle.center.y) / circle.velocity.y : std::numeric_limits<double>::infinity();
    for (Obstacle& each : _obstacles) {
        if (const double touch = Flight::TimeToTouch(circle, each.box); touch < way) {
            way = touch;
            next = &each;
        }
    }
    if (!next) return false;

    circle.center = Flight::Ahead(circle, way);
    // Launched gives the velocity length 1 and a reflection keeps it, so the time of flight is
    // also the distance.
    ball.way += way;
    const Flight::Point normal = Flight::NearestEdge(next->box, circle.center).normal;
    const double into = circle.velocity.x * normal.x + circle.velocity.y * normal.y;
    // Mirrors the velocity at the edge: (0.6, 0.8) against an underside with normal (0, -1) gives
    // into = -0.8 and becomes (0.6, -0.8).
    circle.velocity.x -= 2 * into * normal.x;
    circle.velocity.y -= 2 * into * normal.y;
    if (next->IsMonster() && !(next->hasShield && normal.y < 0)) ball.hurt = next;
    return true;
}
