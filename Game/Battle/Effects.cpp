/*
 * Takes effects from the object pool, places them and sees that they go back. Show is the base of
 * the other ways to show one: Play and Burst derive the time of return from the particles, ShowFor
 * is told it, and whoever calls Show directly must return the effect, by ReturnAfter or through
 * Shown.
 */
#include "Game/Battle/Effects.h"

#include <cmath>

#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Core/Util.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko::Effects {

using Engine::SceneObject;

SceneObject* Show(std::string_view key, Engine::Vec3 place, float scale) {
    SceneObject* effect = ObjectPool::GetInstance().GetObject(key);
    if (!effect) return nullptr;
    effect->SetLocalScale(scale);
    effect->SetPosition(place);
    effect->SetActive(true);
    return effect;
}

void ReturnAfter(SceneObject* effect, float seconds) {
    if (!effect) return;
    Util::DelayedCall(seconds,
                      [effect = Engine::Ref(effect)] { ObjectPool::GetInstance().ReturnObject(effect.Get()); });
}

// Only the first particle effect found counts. Without one the result is 0, and Play returns the
// object after no time at all.
float DurationOf(const SceneObject& effect) {
    const auto* particles = effect.GetInChildren<Engine::ParticleEffect>(true);
    return particles ? particles->duration : 0;
}

void Play(std::string_view key, Engine::Vec3 place, float scale, float times) {
    if (SceneObject* effect = Show(key, place, scale)) ReturnAfter(effect, times * DurationOf(*effect));
}

SceneObject* ShowFor(float seconds, std::string_view key, Engine::Vec3 place, float scale) {
    SceneObject* effect = Show(key, place, scale);
    ReturnAfter(effect, seconds);
    return effect;
}

void Point(SceneObject& effect, Engine::Vec2 direction) {
    // The picture points up when not turned: (0, 1) gives 0 degrees, (1, 0) gives -90 and (-1, 0)
    // gives 90.
    effect.SetLocalRotation(Engine::Degrees(std::atan2(-direction.x, direction.y)));
}

float SizeOn(const Entity& enemy, float size) { return enemy.enemy().data.type == "superstrong" ? 2 * size : size; }

void Burst(std::string_view key, Engine::Vec3 place, float scale) {
    SceneObject* effect = Show(key, place, scale);
    if (!effect) return;
    // The effect needs at least one child here.
    effect->Children().at(0)->SetLocalScale(scale);
    ReturnAfter(effect, 2 * DurationOf(*effect));
}

void Shown::Add(SceneObject* effect) { _effects.emplace_back(effect); }

void Shown::Return() {
    for (const auto& effect : _effects) ObjectPool::GetInstance().ReturnObject(effect.Get());
    // Emptied so that a second call doesn't return the same objects again.
    _effects.clear();
}

}  // namespace ZazaVediv::Plonko::Effects
