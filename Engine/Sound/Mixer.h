#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "Engine/Sound/AudioClip.h"

namespace Engine {

// Adds up everything that sounds. The sound card asks for the result on a thread of its own.
class Mixer {
  public:
    static constexpr int kRate = 44100;  // pairs of samples a second

    struct Voice;
    struct Tone {
        float volume = 1, pitch = 1;
        bool loop = false;
        float fade = 0;  // seconds in which it comes, pauses and goes
    };
    std::shared_ptr<Voice> Play(const AudioClip& clip, const Tone& tone);
    void Pause(Voice& voice, bool paused);
    void Stop(Voice& voice);
    void StopAll();
    // Everything stands still, and goes on where it was.
    void PauseAll(bool paused);
    // Whether the pause has faded everything out.
    bool IsQuiet();

    // The next samples, left and right in turns. Loud moments are turned down: many sounds at once are little louder
    // than a few, and the music is quieter meanwhile.
    void Fill(std::span<int16_t> samples);

  private:
    float TurnDown(float left, float right);

    std::mutex _lock;
    std::vector<std::shared_ptr<Voice>> _voices;
    std::vector<float> _sum;
    float _level = 1;   // of everything, for a soft pause
    float _energy = 0;  // of the last moments
    bool _paused = false;
};

}  // namespace Engine
