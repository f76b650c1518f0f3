#include "Engine/Physics/Flight.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Engine::Flight {
namespace {

constexpr double kNever = std::numeric_limits<double>::infinity();
// Per call of Advance. A circle wedged in so tightly that it needs more goes on with the next call; it never passes
// through a box.
constexpr int kMostBounces = 16;

double Dot(Point a, Point b) { return a.x * b.x + a.y * b.y; }
Point Clamp(Point p, const Box& box) {
    return {std::clamp(p.x, box.left, box.right), std::clamp(p.y, box.bottom, box.top)};
}

// Narrows the time in which a coordinate lies between two bounds.
void Narrow(double from, double speed, double low, double high, double& enter, double& leave) {
    if (speed == 0) {
        if (from <= low || from >= high) leave = -kNever;
        return;
    }
    const double toLow = (low - from) / speed, toHigh = (high - from) / speed;
    enter = std::max(enter, std::min(toLow, toHigh));
    leave = std::min(leave, std::max(toLow, toHigh));
}

void Bounce(Point& velocity, Point normal) {
    const double into = Dot(velocity, normal);
    if (into >= 0) return;
    velocity.x -= 2 * into * normal.x;
    velocity.y -= 2 * into * normal.y;
}

void Touch(Obstacle& obstacle, const Edge& edge, Point center) {
    if (obstacle.touching) return;
    obstacle.touching = obstacle.began = true;
    obstacle.edge = edge;
    obstacle.center = center;
}

}  // namespace

Point Ahead(const Circle& circle, double seconds) {
    return {circle.center.x + circle.velocity.x * seconds, circle.center.y + circle.velocity.y * seconds};
}

Edge NearestEdge(const Box& box, Point place) {
    const Point nearest = Clamp(place, box);
    const Point way{place.x - nearest.x, place.y - nearest.y};
    if (way.x != 0 || way.y != 0) {
        const double distance = std::sqrt(Dot(way, way));
        return {nearest, {way.x / distance, way.y / distance}, distance};
    }
    const Edge sides[] = {
        {{box.left, place.y}, {-1, 0}, box.left - place.x},
        {{box.right, place.y}, {1, 0}, place.x - box.right},
        {{place.x, box.bottom}, {0, -1}, box.bottom - place.y},
        {{place.x, box.top}, {0, 1}, place.y - box.top},
    };
    return *std::ranges::max_element(sides, {}, &Edge::distance);
}

double TimeToTouch(const Circle& circle, const Box& box) {
    // Who does not come nearer at first never will.
    const Edge edge = NearestEdge(box, circle.center);
    if (Dot(circle.velocity, edge.normal) >= 0) return kNever;
    if (edge.distance <= circle.radius) return 0;

    // The circle's centre would have to enter the box grown by the radius.
    double enter = 0, leave = kNever;
    Narrow(circle.center.x, circle.velocity.x, box.left - circle.radius, box.right + circle.radius, enter, leave);
    Narrow(circle.center.y, circle.velocity.y, box.bottom - circle.radius, box.top + circle.radius, enter, leave);
    if (enter >= leave) return kNever;

    // It enters beside one of the box's sides, or else near a corner, where the grown box is round.
    const Point entry = Ahead(circle, enter);
    const Point corner = Clamp(entry, box);
    if (entry.x == corner.x || entry.y == corner.y) return enter;
    const Point way{circle.center.x - corner.x, circle.center.y - corner.y};
    const double a = Dot(circle.velocity, circle.velocity);
    const double b = Dot(way, circle.velocity);
    const double c = Dot(way, way) - circle.radius * circle.radius;
    const double root = b * b - a * c;
    return b < 0 && root > 0 ? std::max(0.0, c / (std::sqrt(root) - b)) : kNever;
}

void Advance(Circle& circle, double seconds, std::span<Obstacle> obstacles) {
    // A box that the circle lies in already turns it back once and then lets it pass, so that it gets out even from
    // between two of them.
    for (Obstacle& each : obstacles) {
        const Edge edge = NearestEdge(each.box, circle.center);
        each.inside = edge.distance < circle.radius - kHair;
        if (!each.inside) continue;
        Touch(each, edge, circle.center);
        if (each.solid) Bounce(circle.velocity, edge.normal);
    }

    // From bounce to bounce.
    for (int bounces = 0; bounces < kMostBounces; ++bounces) {
        Obstacle* next = nullptr;
        double time = seconds;
        for (Obstacle& each : obstacles) {
            if (!each.solid || each.inside) continue;
            if (const double touch = TimeToTouch(circle, each.box); touch < time) {
                time = touch;
                next = &each;
            }
        }
        for (Obstacle& each : obstacles) {
            if (each.solid || each.touching) continue;
            if (const double touch = TimeToTouch(circle, each.box); touch <= time) {
                const Point center = Ahead(circle, touch);
                Touch(each, NearestEdge(each.box, center), center);
            }
        }
        circle.center = Ahead(circle, time);
        seconds -= time;
        if (!next) break;
        const Edge edge = NearestEdge(next->box, circle.center);
        Touch(*next, edge, circle.center);
        Bounce(circle.velocity, edge.normal);
    }

    // A contact lasts until the circle has clearly left.
    for (Obstacle& each : obstacles) {
        each.touching = each.touching && NearestEdge(each.box, circle.center).distance <= circle.radius + kHair;
    }
}

}  // namespace Engine::Flight
