/*
 * Moves the bodies and finds out which circles ran into which boxes. RunFrame takes the bounds of
 * all boxes, then Step turns each body's gathered force into velocity and Fly hands the boxes
 * within reach to Flight::Advance. Contacts that began are queued and told to scripts after the
 * last body has moved. All of it shares one PhysicsState, whose lists hold plain pointers, so
 * whoever was added must be removed before it dies.
 */
#include "Engine/Physics/Physics.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Flight.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

struct Resting {
    Flight::Box bounds;
    Collider* collider;
};

// A contact that began in this step.
struct Start {
    Collider& circle;
    Collider& box;
    bool solid;
    Flight::Edge edge;
    Flight::Point center;
};

struct PhysicsState {
    std::vector<std::pair<std::string, std::string>> layers;
    // In the order in which they were switched on, so that objects waiting in a pool have no influence on the result.
    std::vector<Body*> bodies;
    std::vector<Collider*> colliders;

    // Of the running step only; they stay for their memory.
    std::vector<Resting> boxes;
    std::vector<Flight::Obstacle> obstacles;  // what one body may reach
    std::vector<Collider*> near;              // the same, as colliders
    std::vector<Start> starts;
};

PhysicsState& GetPhysics() {
    static PhysicsState state;
    return state;
}

// A pair counts in either order. A layer meets itself only when it is paired with itself, and
// without pairs nothing meets.
bool Meet(std::string_view one, std::string_view other) {
    return std::ranges::any_of(GetPhysics().layers, [&](const auto& pair) {
        return (pair.first == one && pair.second == other) || (pair.first == other && pair.second == one);
    });
}

Flight::Box Exact(const Rect& rect) { return {rect.Min().x, rect.Min().y, rect.Max().x, rect.Max().y}; }
Vec2 Rounded(Flight::Point point) { return {static_cast<float>(point.x), static_cast<float>(point.y)}; }

// The box's sides were floats before Exact widened them, so rounding brings back the very same
// numbers on the sides that were hit.
Contact ContactWith(Collider& other, const Flight::Edge& edge, Flight::Point center) {
    return {other, Rounded(edge.point), Rounded(edge.normal), Rounded(center)};
}

// Calls a hook of all scripts beside that collider.
template <class Call>
void Tell(const Collider& collider, std::string_view hook, const Call& call) {
    const SceneObject& object = collider.Object();
    // The size is read anew each round, so the loop stays within the list when a script adds or
    // removes components.
    for (size_t i = 0; i < object.Components().size(); ++i) {
        Component& script = *object.Components()[i];
        if (script.IsRunning()) Guarded(hook, [&] { call(script); });
    }
}

}  // namespace

void Physics::SetLayers(std::vector<std::pair<std::string, std::string>> pairs) {
    GetPhysics().layers = std::move(pairs);
}

std::optional<Contact> Physics::Cast(Vec2 from, Vec2 direction, float radius, std::string_view layer) {
    const Vec2 way = direction.Normalized();
    // At speed 1 the seconds until the touch are also the distance to it.
    const Flight::Circle circle{{from.x, from.y}, {way.x, way.y}, radius};
    Collider* first = nullptr;
    Flight::Box box{};
    double distance = std::numeric_limits<double>::infinity();
    for (Collider* collider : GetPhysics().colliders) {
        if (collider->radius > 0 || collider->isTrigger) continue;
        const Flight::Box bounds = Exact(collider->Bounds());
        const double toTouch = Flight::TimeToTouch(circle, bounds);
        // The distance starts at infinity, so this also drops boxes that are never reached. Of two
        // equally near boxes the one switched on earlier stays.
        if (toTouch >= distance || !Meet(layer, collider->Object().layer)) continue;
        first = collider;
        box = bounds;
        distance = toTouch;
    }
    if (!first) return std::nullopt;
    const Flight::Point center = Flight::Ahead(circle, distance);
    return ContactWith(*first, Flight::NearestEdge(box, center), center);
}

void Physics::RunFrame() {
    // While time stands still, forces stay gathered in the bodies and count in the first step
    // after it.
    if (Time::Scale() == 0) return;
    PhysicsState& state = GetPhysics();
    state.boxes.clear();
    for (Collider* collider : state.colliders) {
        // Taken once before any body moves, so every circle of this step meets the boxes in the
        // same places.
        if (collider->radius <= 0) state.boxes.push_back({Exact(collider->Bounds()), collider});
    }
    state.starts.clear();
    // No hook runs during this loop, as a script that switches a body on or off would change the
    // list being walked.
    for (Body* body : state.bodies) Step(*body);

    for (const Start& start : state.starts) {
        // An earlier contact may have switched one of them off.
        const auto tell = [&](Collider& told, Collider& other) {
            if (!told.IsRunning() || !other.IsRunning()) return;
            // The flight settled the kind. A hook that changes isTrigger in between does not turn
            // one call into the other.
            if (start.solid) {
                const Contact contact = ContactWith(other, start.edge, start.center);
                Tell(told, "OnContact", [&](Component& script) { script.OnContact(contact); });
            } else {
                Tell(told, "OnTrigger", [&](Component& script) { script.OnTrigger(other); });
            }
        };
        tell(start.circle, start.box);
        tell(start.box, start.circle);
    }
}

void Physics::Step(Body& body) {
    SceneObject& object = body.Object();
    const Vec2 from = object.Position().XY();
    // A push lasts a whole frame, however slowly time passes, so that slow motion launches no weaker balls.
    const double push = Time::kFrameSeconds / body.mass;
    body._velocity.x += body._force.x * push;
    body._velocity.y += body._force.y * push;
    body._force = {};

    // Looked up once and then remembered; a body without a collider searches again in each step.
    if (!body._collider) body._collider = object.Get<Collider>();
    Collider* collider = body._collider.Get();
    Flight::Circle circle{{from.x, from.y}, body._velocity, 0};
    if (collider && collider->IsRunning() && collider->radius > 0) {
        circle.radius = collider->WorldRadius();
        Fly(*collider, circle);
    } else {
        // Without a running circle nothing stops the body: it goes straight on through everything.
        circle.center = Flight::Ahead(circle, Time::Delta());
    }

    body._velocity = circle.velocity;
    // A resting body rounds back to exactly where it was, so its position is not set at all.
    if (const Vec2 to = Rounded(circle.center); to != from) {
        // The new position is made from two coordinates only, so the depth is kept aside and put
        // back.
        const float depth = object.Depth();
        object.SetPosition(Vec3(to));
        object.SetDepth(depth);
    }
}

void Physics::Fly(Collider& collider, Flight::Circle& circle) {
    PhysicsState& state = GetPhysics();
    const double seconds = Time::Delta();
    // Bounces keep the speed, and the sum of both parts is at least as large as it, so no path
    // leads farther. Radius 0.5 and velocity (3, -4) over 0.1 seconds give 0.5 + 0.7 and a hair,
    // though the path is only 0.5 long. The hair keeps boxes in the list that still count as
    // touched.
    const double reach =
        circle.radius + (std::abs(circle.velocity.x) + std::abs(circle.velocity.y)) * seconds + Flight::kHair;
    const auto [x, y] = circle.center;
    state.obstacles.clear();
    state.near.clear();
    for (const auto& [bounds, box] : state.boxes) {
        if (bounds.left > x + reach || bounds.right < x - reach) continue;
        if (bounds.bottom > y + reach || bounds.top < y - reach) continue;
        if (!Meet(collider.Object().layer, box->Object().layer)) continue;
        const Collider::Touch touch{box, !collider.isTrigger && !box->isTrigger};
        // The kind is compared too, so a touch from before a change of isTrigger is not found and
        // the contact can begin again.
        const bool touching = std::ranges::find(collider._touching, touch) != collider._touching.end();
        state.obstacles.push_back({bounds, touch.solid, touching});
        state.near.push_back(box);
    }

    Flight::Advance(circle, seconds, state.obstacles);

    // Built anew from the boxes within reach; a box that is out of reach or no longer meets this
    // layer drops out here, which ends its contact.
    collider._touching.clear();
    for (size_t i = 0; i < state.near.size(); ++i) {
        const Flight::Obstacle& met = state.obstacles[i];
        if (met.touching) collider._touching.push_back({state.near[i], met.solid});
        // Independent of the line before: a circle that hits and leaves within one step starts a
        // contact but keeps no touch.
        if (met.began) state.starts.push_back({collider, *state.near[i], met.solid, met.edge, met.center});
    }
}

void Physics::Add(Body& body) { GetPhysics().bodies.push_back(&body); }
void Physics::Remove(Body& body) { std::erase(GetPhysics().bodies, &body); }
void Physics::Add(Collider& collider) { GetPhysics().colliders.push_back(&collider); }

void Physics::Remove(Collider& collider) {
    std::erase(GetPhysics().colliders, &collider);
    // Switched on again it begins its contacts anew.
    collider._touching.clear();
    // A touch left behind would keep a pointer to a collider that may be gone, or hide the new
    // contact when the box is switched on again. Circles outside the list have no touches, as they
    // lost theirs on removal.
    for (Collider* circle : GetPhysics().colliders) {
        std::erase_if(circle->_touching, [&](const Collider::Touch& touch) { return touch.box == &collider; });
    }
}

// The layers go too, so nothing meets until SetLayers is called again.
void Physics::Reset() { GetPhysics() = {}; }

}  // namespace Engine
