/*
 * Plays battles by turning a policy name into an aiming function. The constructor picks that
 * function, and Act calls it when the battle waits for input, then turns its degrees into a
 * direction for the shot. AimHuman and AimBest share Search, which rates angles all around: the
 * first by following one ball, the second by playing through a simplified volley.
 */
#include "Tests/Support/SimulatedPlayer.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Game/Battle/GridUtils.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitUtils.h"
#include "Tests/Support/BoardInMind.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using Engine::Random;

namespace {

// The range is 8 to 172 degrees. AimLowest and AimSame do not go through these limits.
constexpr double kFlattest = 8, kSteepest = 180 - kFlattest;

Engine::EntityList Enemies(const HeadlessBattle& battle) {
    return battle.Game().GetGroup(GameMatcher::Enemy).GetEntities();
}

double AimRandom(const HeadlessBattle&, Random& random) { return random.Float(kFlattest, kSteepest); }

double AimLowest(const HeadlessBattle& battle, Random&) {
    const Engine::EntityList enemies = Enemies(battle);
    // The lowest enemy has the greatest index, as rows count downwards. The list must not be
    // empty, which Act checks before it aims.
    const Entity lowest = *std::ranges::max_element(enemies, {}, GridUtils::GetBottomIndexY);
    const Engine::Vec2 way = GridUtils::GetWorldGridPosition(lowest.node().indices).XY() - battle.LaunchPlace();
    return Engine::Degrees(std::atan2(way.y, way.x));
}

// From the right half the angle is mirrored, so 30 becomes 150.
double AimSame(double degrees, const HeadlessBattle& battle, Random& random) {
    constexpr float kError = 2;
    degrees += random.Float(-kError, kError);
    return battle.LaunchPlace().x > 0 ? 180 - degrees : degrees;
}

// Looks all around and takes the angle that is worth most. Half of what its neighbours are worth counts too, so that
// nothing hangs on a hair.
template <class Worth>
double Search(Random& random, const Worth& worth) {
    constexpr int kAngles = 60;
    // The steps are 164 / 59, about 2.8 degrees, with both ends included.
    const auto angle = [](int i) { return kFlattest + (kSteepest - kFlattest) * i / (kAngles - 1); };
    std::array<double, kAngles> values;
    for (int i = 0; i < kAngles; ++i) values[i] = worth(angle(i));
    // A lone peak of 4 between zeros counts 4, but a 3 between two 3s counts 6. At either end the
    // angle stands in for its missing neighbour.
    const auto value = [&](int i) {
        return values[i] + (values[std::max(i - 1, 0)] + values[std::min(i + 1, kAngles - 1)]) / 2;
    };
    // Among equals it is not always the one on the right.
    int best = random.Int(0, kAngles);
    // The strict comparison keeps the random start when all are equal. If the start is not among
    // the best, the first of them wins.
    for (int i = 0; i < kAngles; ++i) {
        if (value(i) > value(best)) best = i;
    }
    return angle(best);
}

// Any monster is worth a hit, a dangerous one more.
double WorthOfHit(const BoardInMind::Obstacle& monster) { return 0.5 + monster.danger; }

double AimHuman(const HeadlessBattle& battle, Random& random) {
    constexpr int kTouches = 3;
    constexpr float kError = 4;
    BoardInMind board(battle);
    const double degrees = Search(random, [&](double angle) {
        BoardInMind::Ball ball = board.Launched(angle);
        double worth = 0;
        for (int i = 0; i < kTouches && board.Fly(ball); ++i) {
            if (ball.hurt) worth += WorthOfHit(*ball.hurt);
        }
        return worth;
    });
    // The error comes after the search, so it can push the shot off the chosen angle and past the
    // range: 171 + 3 is cut to 172.
    return std::clamp<double>(degrees + random.Float(-kError, kError), kFlattest, kSteepest);
}

// What a whole volley is worth. A few balls stand for all.
double WorthOfVolley(BoardInMind board, double degrees) {
    constexpr int kBalls = 10;
    constexpr double kColumn = 2.3, kLongestWay = 250, kKill = 10;
    // Each ball carries a tenth of the army's damage, and the gaps stretch the ten over the length
    // of the whole column: 50 units give a gap of 2.3 * 50 / 10 = 11.5.
    const double damage = static_cast<double>(PlayerUtils::GetTotalArmyDamage()) / kBalls;
    const double gap = kColumn * UnitUtils::GetUnitCount() / kBalls;
    std::vector<BoardInMind::Ball> balls;
    for (int i = 0; i < kBalls; ++i) balls.push_back(board.Launched(degrees, i * gap));
    double worth = 0;
    while (!balls.empty()) {
        // The ball with the shortest way so far moves next, so hits fall in about the order they
        // would in play, and later balls meet what earlier ones left.
        const auto next = std::ranges::min_element(balls, {}, &BoardInMind::Ball::way);
        if (!board.Fly(*next) || next->way > kLongestWay) {
            // Erasing invalidates next, so the loop has to start over.
            balls.erase(next);
            continue;
        }
        BoardInMind::Obstacle* monster = next->hurt;
        if (!monster) continue;
        // Only damage that the monster can still take counts: 30 health against a ball of 100
        // gives 0.3 of a hit.
        worth += std::min(damage, monster->health) / damage * WorthOfHit(*monster);
        monster->health -= damage;
        if (monster->health > 0) continue;
        worth += kKill * monster->danger;
        board.Remove(*monster);
    }
    return worth;
}

double AimBest(const HeadlessBattle& battle, Random& random) {
    // Built once for all angles. WorthOfVolley takes it by value because it lowers health and
    // removes monsters while it counts.
    const BoardInMind board(battle);
    return Search(random, [&](double angle) { return WorthOfVolley(board, angle); });
}

}  // namespace

SimulatedPlayer::SimulatedPlayer(std::string_view policy) {
    constexpr std::string_view kSame = "aim-same";
    constexpr double kUsualAngle = 30;
    // Whole names are compared first. For an angle in the name, the prefix and one more character
    // are cut off, so aim-same-45 leaves 45; the min keeps substr from throwing on short names.
    if (policy == "aim-best") _aim = AimBest;
    else if (policy == "aim-human") _aim = AimHuman;
    else if (policy == "aim-random") _aim = AimRandom;
    else if (policy == "aim-lowest") _aim = AimLowest;
    else if (policy == kSame) _aim = std::bind_front(AimSame, kUsualAngle);
    else if (const auto angle = Engine::Text::ToNumber(policy.substr(std::min(policy.size(), kSame.size() + 1)));
             angle && policy.starts_with(kSame)) {
        _aim = std::bind_front(AimSame, *angle);
    } else throw Engine::InvalidArgument("there is no policy " + std::string(policy));
}

void SimulatedPlayer::Act(HeadlessBattle& battle, Random& random) const {
    const GameStatus status = battle.Status();
    // With no enemy on the board there is nothing to aim at, so a frame passes instead.
    if (status == GameStatus::WAITING_INPUT && !Enemies(battle).empty()) {
        const double angle = _aim(battle, random) * (Engine::kPi / 180);
        battle.Shoot({static_cast<float>(std::cos(angle)), static_cast<float>(std::sin(angle))});
    } else if (status == GameStatus::PLAYER_ATTACKING && ReadUi("endAttack.status") == "True") battle.CallBack();
    else battle.Run(1);
}
