/*
 * Measures frames without drawing in which 40 moving balls meet walls and monsters. Everything
 * hangs below one object, and the layers pair Unit with EnemySoft and with Wall, but not with
 * itself. The loop adds nothing, so the number of bodies stays the same throughout.
 */
#include <benchmark/benchmark.h>

#include "Engine/Loop/Loop.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/SceneObject.h"

using namespace Engine;

// A whole board, closed below so that its 40 balls fly on for ever among 56 monsters and four walls.
static void PhysicsStep(benchmark::State& state) {
    Loop::Reset();
    Physics::SetLayers({{"Unit", "EnemySoft"}, {"Unit", "Wall"}});
    SceneObject& views = SceneObject::Create("views");
    const auto box = [&](const char* layer, Vec3 position, Vec2 size) {
        SceneObject& object = SceneObject::Create(layer, &views);
        object.layer = layer;
        object.SetLocalPosition(position);
        object.SetSize(size);
        object.AddComponent<Collider>();
    };
    // The inner faces of the walls lie at x = -6.2 and 6.2, and at y = 11.6 and -12, around all
    // the balls' starting places.
    box("Wall", {-7.2f, 0}, {2, 60});
    box("Wall", {7.2f, 0}, {2, 60});
    box("Wall", {0, 12.6f}, {16, 2});
    box("Wall", {0, -13}, {16, 2});
    for (int i = 0; i < 56; ++i) {
        box("EnemySoft", {2.03f * static_cast<float>(i % 6) - 5.063f, 10.53f - 2.03f * static_cast<float>(i / 6), 15},
            {1.9f, 1.9f});
    }
    for (int i = 0; i < 40; ++i) {
        SceneObject& ball = SceneObject::Create("ball", &views);
        ball.layer = "Unit";
        ball.SetLocalScale({1.5f, 1.5f, 2});
        ball.SetLocalRotation(static_cast<float>(i));
        ball.SetPosition({static_cast<float>(i % 10) - 4.5f, -9.5f, 13});
        ball.AddComponent<Collider>().radius = 0.37f;
        // Four balls share each starting place but part at once: 3, 13, 23 and 33 leave with -17,
        // -7, 3 and 13 sideways.
        ball.AddComponent<Body>().SetVelocity({static_cast<float>(i - 20), 18});
    }
    for (auto _ : state) Loop::RunFrame(false);
}
BENCHMARK(PhysicsStep);
