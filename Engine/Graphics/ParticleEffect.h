#pragma once

#include <vector>

#include "Engine/Graphics/Drawable.h"

namespace Engine {

// A short-lived swarm of small pictures: smoke, sparks, bursts. It plays whenever its object is switched on. Particles
// stay behind when the object moves on, so a ball leaves a trail.
class ParticleEffect : public Drawable {
  public:
    Sprite sprite;
    std::vector<Color> colors = {Color{}};  // over a particle's life, evenly spaced
    float duration = 1;                     // how long particles are made
    float rate = 0;                         // particles a second
    int burst = 10;                         // particles at the very start
    float life = 0.5f;                      // seconds of one particle
    float speed = 2;                        // units a second, in any direction
    float size = 0.3f;                      // units at the start; it shrinks to nothing
    float gravity = 0;                      // units per second squared, downwards
    bool loop = false;

    void Play();
    // No new particles; those there are live on.
    void Stop();
    void Clear();
    bool IsPlaying() const;
    // Moves on by so many seconds at once.
    void Advance(float seconds);

    void Draw(Painter& painter, const DrawPlace& place) override;

  protected:
    void OnEnable() override;
    void OnFrame() override;

  private:
    // In the world.
    struct Particle {
        Vec2 position, velocity;
        float age;
    };
    void Step(float seconds);
    void Make(int count);

    std::vector<Particle> _particles;
    float _played = 0;
    float _owed = 0;  // particles still to be made; the rate adds parts of one
    bool _playing = false;
};

}  // namespace Engine
