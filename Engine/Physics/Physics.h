#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Physics/Contact.h"

namespace Engine {

class Body;
namespace Flight {
struct Circle;
}

// Moves all bodies, once a frame, and tells both sides of every contact that began. Contacts come after the step, in
// the order in which the bodies were switched on, then the boxes; scripts see the speed after the bounce.
class Physics {
  public:
    // The pairs of layers that touch each other. All others pass through one another unnoticed.
    static void SetLayers(std::vector<std::pair<std::string, std::string>> pairs);

    // The first solid box that a circle of that layer would run into on its way, however far.
    static std::optional<Contact> Cast(Vec2 from, Vec2 direction, float radius, std::string_view layer);

  private:
    friend class Body;
    friend class Collider;
    friend class Loop;

    static void RunFrame();
    static void Reset();

    static void Add(Body& body);
    static void Remove(Body& body);
    static void Add(Collider& collider);
    static void Remove(Collider& collider);

    static void Step(Body& body);
    static void Fly(Collider& collider, Flight::Circle& circle);
};

}  // namespace Engine
