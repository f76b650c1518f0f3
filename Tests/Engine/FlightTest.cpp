/*
 * Checks the flight of circles among boxes: no passing through, no change of speed, repeatable
 * results and right touch times. Most tests build obstacles, move a circle with Advance in steps
 * of a sixtieth of a second and measure it with Speed and Gap. The last one goes below Advance, to
 * the touch time and the edge normal of a single box.
 */
#include "Engine/Physics/Flight.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "Engine/Core/Geometry.h"

using namespace Engine;
using namespace Engine::Flight;

namespace {

constexpr double kRadius = 0.555;
constexpr double kStep = 1.0 / 60;

Obstacle Square(Point center, double half) {
    return {{center.x - half, center.y - half, center.x + half, center.y + half}, true};
}

// A closed room from x -6.2 to 6.2 and y -12 to 11.6.
std::vector<Obstacle> Room() {
    // Each wall is a square of half size 100 whose inner face makes the room's side: 106.2 - 100 =
    // 6.2. The squares overlap at the corners, so no slit is left there.
    return {Square({-106.2, 0}, 100), Square({106.2, 0}, 100), Square({0, 111.6}, 100), Square({0, -112}, 100)};
}

double Speed(const Circle& circle) {
    return std::sqrt(circle.velocity.x * circle.velocity.x + circle.velocity.y * circle.velocity.y);
}

// From the circle's edge to the nearest box; less than 0 when it overlaps one.
double Gap(const Circle& circle, const std::vector<Obstacle>& boxes) {
    double nearest = 100;
    // The start value of 100 is no limit inside the room, where some wall is always nearer.
    for (const Obstacle& each : boxes) nearest = std::min(nearest, NearestEdge(each.box, circle.center).distance);
    return nearest - circle.radius;
}

}  // namespace

TEST(Flight, TenThousandLaunchesStayOnTheBoard) {
    // Monsters fill the grid but for some holes, which are just wide enough for a ball to rattle in.
    std::vector<Obstacle> board = Room();
    std::vector<Point> starts = {{-5.6, -9}, {0, -9}, {5.6, -9}};
    for (int cell = 0; cell < 48; ++cell) {
        // Six cells to a row and eight rows, 2.03 apart. Boxes of 1.9 leave slits of 0.13 between
        // neighbours, far too narrow for a ball 1.11 wide.
        const Point center{2.03 * (cell % 6) - 5.063, 10.53 - 2.03 * (cell / 6)};
        // Cells 3, 10, 17 and so on up to 45 stay empty, which adds seven starts to the three
        // below the grid.
        if (cell % 7 == 3) starts.push_back(center);
        else board.push_back(Square(center, 0.95));
    }
    // At 400 a ball covers 6.7 units in one step, more than half the room's width, so several
    // bounces can fall into a single Advance.
    const double speeds[] = {2, 18, 18 * 1.5 * 1.7, 400};
    for (size_t launch = 0; launch < 10'000; ++launch) {
        const float angle = Radians(static_cast<float>(launch) * 0.036f);
        // The start changes with each launch and the speed after each ten, so every start meets
        // every speed, while the angles go once around the circle.
        const double speed = speeds[launch / starts.size() % 4];
        Circle ball{starts[launch % starts.size()], {speed * std::cos(angle), speed * std::sin(angle)}, kRadius};
        const double before = Speed(ball);
        for (int step = 0; step < 30; ++step) {
            Advance(ball, kStep, board);
            // The tiny tolerance allows for rounding where a ball just touches a box. The bounds
            // on the centre catch a ball that has got out of the room, where Gap alone could look
            // fine.
            ASSERT_TRUE(Gap(ball, board) > -1e-9 && std::abs(ball.center.x) < 6.2 && std::abs(ball.center.y) < 12)
                << "launch " << launch << ", step " << step << ": " << ball.center.x << " " << ball.center.y;
            ASSERT_NEAR(Speed(ball) / before, 1, 1e-12);
        }
    }
}

TEST(Flight, AMillionBouncesEndTheSameOnEveryMachine) {
    std::vector<Obstacle> board = Room();
    board.push_back(Square({1, 2}, 3));
    Circle ball{{0.1, -9}, {300, 400}, kRadius};
    for (int bounces = 0; bounces < 1'000'000;) {
        // The marks are cleared before each step, or old bounces would be counted again.
        for (Obstacle& each : board) each.began = false;
        Advance(ball, kStep, board);
        for (const Obstacle& each : board) bounces += each.began;
    }
    // The start velocity of 300 and 400 gives a speed of 500, which has to last through a million
    // bounces.
    EXPECT_NEAR(Speed(ball), 500, 1e-7);
    // Each bounce off a corner magnifies the slightest difference in rounding.
    EXPECT_EQ(ball.center.x, 4.2801802712928936);
    EXPECT_EQ(ball.center.y, -6.8701984508155185);
}

TEST(Flight, ACircleGetsOutOfAGapTooNarrowForIt) {
    // The inner faces lie at -0.2 and 0.2, so the ball starts out overlapping both boxes. It must
    // neither stick nor gain speed on its way out.
    std::vector<Obstacle> boxes = {Square({-2.2, 0}, 2), Square({2.2, 0}, 2)};
    Circle ball{{0, 0}, {3, 4}, kRadius};
    for (int step = 0; step < 60; ++step) Advance(ball, kStep, boxes);
    EXPECT_GT(Gap(ball, boxes), 0);
    EXPECT_NEAR(Speed(ball), 5, 1e-12);
}

TEST(Flight, BoxesTurnCirclesBackBySide) {
    const Box box{-1, -1, 1, 1};
    const double corner = 1 + std::sqrt(0.5);  // from where a circle of radius 1 touches a corner squarely
    // The circle has radius 1 and the box reaches from -1 to 1. From x -5 the centre has 3 units
    // to go until -2, at speed 2, hence 1.5. Beside the corner the centre is 0.9 to its right, so
    // it touches at a height of the square root of 1 - 0.81 above it. An overlapping circle
    // touches at once when it moves inwards and never when it moves outwards, which lets it leave.
    const struct {
        const char* what;
        Point from, velocity;
        double time;  // less than 0: never
        Point normal;
    } cases[] = {
        {"left side", {-5, -0.75}, {2, 1}, 1.5, {-1, 0}},
        {"top side, almost flat", {-10, 2.001}, {10, -0.001}, 1, {0, 1}},
        {"along the top side", {-10, 2}, {10, 0}, -1, {}},
        {"corner, squarely", {corner + 3, corner + 3}, {-3, -3}, 1, {std::sqrt(0.5), std::sqrt(0.5)}},
        {"past the corner", {3, 0.9}, {-1, 1}, -1, {}},
        {"just beside the corner's round part", {1.9, 4}, {0, -1}, 3 - std::sqrt(0.19), {0.9, std::sqrt(0.19)}},
        {"away from it", {2, 0}, {1, 0}, -1, {}},
        {"touching, into it", {2, 0}, {-1, 5}, 0, {1, 0}},
        {"inside, on the way out", {0.9, 0}, {1, 0}, -1, {}},
        {"inside, on the way in", {0.9, 0}, {-1, 0}, 0, {1, 0}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const Circle circle{each.from, each.velocity, 1};
        const double time = TimeToTouch(circle, box);
        if (each.time < 0) {
            EXPECT_TRUE(std::isinf(time)) << time;
            continue;
        }
        ASSERT_NEAR(time, each.time, 1e-12);
        // The normal is taken where the circle touches, not where it starts, since the nearest
        // edge may differ.
        const Edge edge = NearestEdge(box, Ahead(circle, time));
        EXPECT_NEAR(edge.normal.x, each.normal.x, 1e-12);
        EXPECT_NEAR(edge.normal.y, each.normal.y, 1e-12);
    }
}
