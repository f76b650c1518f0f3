#pragma once

#include <span>

// The geometry of the physics, apart from any scene: circles that fly straight, and boxes that rest. Numbers are
// doubles, so that a ball keeps its speed over any number of bounces.
namespace Engine::Flight {

struct Point {
    double x = 0, y = 0;
};

struct Box {
    double left, bottom, right, top;
};

struct Circle {
    Point center, velocity;
    double radius;
};

// Where the circle's centre is after so many seconds when nothing comes in between.
Point Ahead(const Circle& circle, double seconds);

// Rounding may push a circle so far into a box, or leave it so far off, without any meaning.
constexpr double kHair = 1e-4;

// The point on a box's edge that is nearest to a place, the outward normal there, and the distance of the place:
// negative inside the box.
struct Edge {
    Point point, normal;
    double distance;
};
Edge NearestEdge(const Box& box, Point place);

// Seconds until the circle runs into the box; infinity when it never does. One that touches or overlaps the box already
// runs into it at once, or not at all when it is on its way out.
double TimeToTouch(const Circle& circle, const Box& box);

// A box in the way of one circle.
struct Obstacle {
    Box box;
    bool solid;     // else the circle only notices it
    bool touching;  // from the last flight to the next

    bool inside = false;  // at the start
    bool began = false;   // a contact, here:
    Edge edge{};
    Point center{};  // the circle's
};

// Moves the circle for so many seconds, with all its bounces. A circle that lies in a solid box already (it was not
// solid before, or the box was put there) may leave it, but goes no deeper.
void Advance(Circle& circle, double seconds, std::span<Obstacle> obstacles);

}  // namespace Engine::Flight
