#include "Game/Battle/Volley/Bounce.h"

#include <algorithm>
#include <cmath>

#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Constants.h"

namespace ZazaVediv::Plonko::Bounce {

void CorrectFlat(Engine::Body& body) {
    static const float kFlat = std::tan(Engine::Radians(Constants::MIN_BOUNCE_ANGLE));
    const auto [x, y] = body.Velocity();
    if (std::abs(y) > kFlat * std::abs(x)) return;
    // A very slow one has nothing to spare sideways.
    const float sideways = std::sqrt(std::max(0.0f, x * x - 2 * y - 1));
    body.SetVelocity({x >= 0 ? sideways : -sideways, y >= 0 ? y + 1 : y - 1});
}

void ReflectOff(const Engine::Collider& wall, Engine::Body& body) {
    auto [x, y] = body.Velocity();
    const std::string& tag = wall.Object().tag;
    // Only on the way out: launched from beside a wall, a hero may touch it while it flies in.
    const bool leaves = (tag == "LeftWall" && x < 0) || (tag == "RightWall" && x > 0);
    if (leaves && body.Object().Position().y > Constants::HERO_UNIT_THRESHOLD_Y) x = -x;
    if (tag == "TopWall" && y > 0) y = -y;
    body.SetVelocity({x, y});
}

}  // namespace ZazaVediv::Plonko::Bounce
