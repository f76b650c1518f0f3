/*
 * Moves a swarm of particles through the world and draws each as a sprite that shrinks and changes
 * colour with age. Frames and Advance both go through Step, which ages and removes particles
 * before it makes new ones. Play only sets up what is owed; the next Step makes it.
 */
#include "Engine/Graphics/ParticleEffect.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

// The colour at a point of a row of evenly spaced ones, from 0 to 1.
Color Along(const std::vector<Color>& colors, float way) {
    if (colors.empty()) return {};
    // With three colours, 0.75 of the way is at 1.5: half of the second, half of the third.
    const float at = std::clamp(way, 0.0f, 1.0f) * static_cast<float>(colors.size() - 1);
    const auto first = static_cast<size_t>(at);
    return Mixed(colors[first], colors[std::min(first + 1, colors.size() - 1)], at - static_cast<float>(first));
}

}  // namespace

void ParticleEffect::Play() {
    _playing = true;
    _played = 0;
    _owed = static_cast<float>(burst);
}

void ParticleEffect::Stop() { _playing = false; }

void ParticleEffect::Clear() { _particles.clear(); }

bool ParticleEffect::IsPlaying() const { return _playing || !_particles.empty(); }

void ParticleEffect::OnEnable() {
    // Otherwise particles from before the object was switched off would show up again.
    Clear();
    Play();
}

void ParticleEffect::OnFrame() { Step(Time::Delta()); }

void ParticleEffect::Advance(float seconds) {
    // In steps of a frame at most, so that particles are made along the way and not all at the
    // end.
    for (; seconds > 0; seconds -= Time::kFrameSeconds) Step(std::min(seconds, Time::kFrameSeconds));
}

void ParticleEffect::Step(float seconds) {
    const float fall = gravity * Object().WorldPlacement().Scale().y * seconds;
    for (Particle& particle : _particles) {
        particle.age += seconds;
        particle.velocity.y -= fall;
        particle.position += particle.velocity * seconds;
    }
    std::erase_if(_particles, [&](const Particle& particle) { return particle.age >= life; });

    if (!_playing) return;
    // Only whole particles are made and the fraction stays owed: 0.5 a step gives one every second
    // step.
    const auto due = static_cast<int>(_owed);
    Make(due);
    _owed += rate * seconds - static_cast<float>(due);
    _played += seconds;
    if (_played < duration) return;
    // Starts over with a new burst in the next step; particles under way stay.
    if (loop) Play();
    else _playing = false;
}

void ParticleEffect::Make(int count) {
    if (count <= 0) return;
    const Affine place = Object().WorldPlacement();
    for (int i = 0; i < count; ++i) {
        const float angle = Random::Looks().Float(0.0f, 2 * kPi);
        // Some are slower, so that a burst is a cloud and not a ring.
        const float pace = speed * Random::Looks().Float(0.4f, 1.0f);
        // Turned into the world once, so later turns of the object don't affect it.
        const Vec2 velocity = place.ApplyDirection({std::cos(angle) * pace, std::sin(angle) * pace});
        _particles.push_back({{place.x, place.y}, velocity, 0});
    }
}

void ParticleEffect::Draw(Painter& painter, const DrawPlace& place) {
    if (!sprite) return;
    // Upright whichever way the object is turned, which is also much quicker to draw.
    const Affine toWorld = Object().WorldPlacement();
    // Particles are in the world but the place starts from the object's space, so that transform
    // is undone first.
    Affine toPixels = place.toPixels * toWorld.Inverse();
    toPixels.b = toPixels.c = 0;
    const Vec2 scale = toWorld.Scale(), shape{scale.x, scale.y * sprite.Size().y / sprite.Size().x};
    for (const Particle& particle : _particles) {
        const float way = particle.age / life;
        // Halfway through its life a particle has half its size, still centred on its position.
        const Vec2 sides = shape * (size * (1 - way)), corner = particle.position - sides / 2;
        painter.DrawSprite(sprite, {toPixels, {corner.x, corner.y, sides.x, sides.y}, place.alpha},
                           {.color = Along(colors, way)});
    }
}

}  // namespace Engine
