#pragma once

#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"

namespace Engine {
class SceneObject;
}

namespace ZazaVediv::Plonko {
class Entity;
}

// Smoke, sparks and bolts of the battle, by their keys in the object pool.
namespace ZazaVediv::Plonko::Effects {

// Shows an effect there until somebody returns it; nullptr when the pool has none left.
Engine::SceneObject* Show(std::string_view key, Engine::Vec3 place, float scale = 1);
// Returns it to the pool after so many seconds, whatever has become of the battle by then. nullptr is left alone.
void ReturnAfter(Engine::SceneObject* effect, float seconds);
// How long the effect plays.
float DurationOf(const Engine::SceneObject& effect);

// Shows an effect for as long as it plays, or for so many times as long, as its last pieces live on.
void Play(std::string_view key, Engine::Vec3 place, float scale = 1, float times = 1);
// Shows an effect for so many seconds; nullptr when the pool has none left.
Engine::SceneObject* ShowFor(float seconds, std::string_view key, Engine::Vec3 place, float scale = 1);
// Turns its upper end that way.
void Point(Engine::SceneObject& effect, Engine::Vec2 direction);
// On a boss everything is twice as large.
float SizeOn(const Entity& enemy, float size);
// Something bursts: its pieces fly twice as long, and the first child is as much larger as the effect itself.
void Burst(std::string_view key, Engine::Vec3 place, float scale);

// Effects that go back together.
class Shown {
  public:
    void Add(Engine::SceneObject* effect);
    void Return();

  private:
    std::vector<Engine::Ref<Engine::SceneObject>> _effects;
};

}  // namespace ZazaVediv::Plonko::Effects
