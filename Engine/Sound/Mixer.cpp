#include "Engine/Sound/Mixer.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

// Nothing begins or ends faster, or it would crackle.
constexpr float kShortestFade = 0.005f;

// Many sounds at once may add up to more than a sample holds. Up to kClean nothing changes; what is louder is bent
// towards the limit instead of being cut off there.
float Softened(float sample) {
    constexpr float kClean = 20000, kRest = 12700;
    const float loud = std::abs(sample);
    if (loud <= kClean) return sample;
    return std::copysign(kClean + kRest * std::tanh((loud - kClean) / kRest), sample);
}

float Towards(float from, float to, float step) {
    return from < to ? std::min(from + step, to) : std::max(from - step, to);
}

}  // namespace

struct Mixer::Voice {
    std::shared_ptr<const AudioClip::Samples> samples;
    Tone tone;
    double at = 0;    // pairs of samples heard
    float level = 0;  // how far it has faded in
    float target = 1;
    bool ends = false;  // once it has faded out

    // Adds itself to the sum. Tells whether there is more to come.
    bool AddTo(std::span<float> sum) {
        const auto& from = *samples;
        const size_t count = from.size() / 2;
        const float step = 1 / (std::max(tone.fade, kShortestFade) * kRate);
        for (size_t i = 0; i + 1 < sum.size(); i += 2) {
            level = Towards(level, target, step);
            if (level == 0 && target == 0) return !ends;
            const size_t now = static_cast<size_t>(at);
            const size_t next = now + 1 < count ? now + 1 : tone.loop ? 0 : now;
            const float way = static_cast<float>(at - static_cast<double>(now)), loud = level * tone.volume;
            for (size_t side = 0; side < 2; ++side) {
                const float a = from[now * 2 + side], b = from[next * 2 + side];
                sum[i + side] += (a + (b - a) * way) * loud;
            }
            at += tone.pitch;
            if (at < static_cast<double>(count)) continue;
            if (!tone.loop) return false;
            at = std::fmod(at, static_cast<double>(count));
        }
        return true;
    }
};

std::shared_ptr<Mixer::Voice> Mixer::Play(const AudioClip& clip, const Tone& tone) {
    auto voice = std::make_shared<Voice>(Voice{clip.GetSamples(), tone});
    // A beginning is only softened when asked for: the attack makes a hit.
    if (tone.fade <= 0) voice->level = 1;
    const std::lock_guard lock(_lock);
    _voices.push_back(voice);
    return voice;
}

void Mixer::Pause(Voice& voice, bool paused) {
    const std::lock_guard lock(_lock);
    if (!voice.ends) voice.target = paused ? 0 : 1;
}

void Mixer::Stop(Voice& voice) {
    const std::lock_guard lock(_lock);
    voice.target = 0;
    voice.ends = true;
}

void Mixer::StopAll() {
    const std::lock_guard lock(_lock);
    _voices.clear();
}

void Mixer::PauseAll(bool paused) {
    const std::lock_guard lock(_lock);
    _paused = paused;
}

void Mixer::Fill(std::span<int16_t> samples) {
    const std::lock_guard lock(_lock);
    _sum.assign(samples.size(), 0);
    if (!_paused || _level > 0) {
        std::erase_if(_voices, [&](const auto& voice) { return !voice->AddTo(_sum); });
    }
    for (size_t i = 0; i < samples.size(); ++i) {
        _level = Towards(_level, _paused ? 0 : 1, 1 / (kShortestFade * kRate * 2));
        samples[i] = static_cast<int16_t>(Softened(_sum[i]) * _level);
    }
}

}  // namespace Engine
