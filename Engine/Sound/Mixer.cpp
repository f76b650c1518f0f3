#include "Engine/Sound/Mixer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "Engine/Sound/SoundFile.h"

namespace Engine {
namespace {

// Nothing begins or ends faster, or it would crackle.
constexpr float kShortestFade = 0.005f;

// Soft clipping: a sum up to kClean stays as it is, and a louder one approaches the limit instead of being cut off
// there.
float Softened(float sample) {
    constexpr float kClean = 20000, kRest = 12700;
    const float loud = std::abs(sample);
    if (loud <= kClean) return sample;
    return std::copysign(kClean + kRest * std::tanh((loud - kClean) / kRest), sample);
}

// What the sum of everything may reach before it is turned down, of a sample's range: about four single sounds.
constexpr float kCalm = 0.14f * 32768;

float Towards(float from, float to, float step) {
    return from < to ? std::min(from + step, to) : std::max(from - step, to);
}

}  // namespace

struct Mixer::Voice {
    AudioClip clip;
    Tone tone;
    float level = 0;  // how far it has faded in
    float target = 1;
    bool ends = false;  // once it has faded out

    // A long clip is read a part at a time. What is heard lies between two pairs of samples.
    std::unique_ptr<SoundFile> file;
    AudioClip::Samples unpacked;
    std::span<const int16_t> part;
    bool isOver = false;
    std::array<float, 2> now{}, next{};
    double way = 2;  // from one to the other; 2 steps bring the first two pairs

    Voice(const AudioClip& of, const Tone& in) : clip(of), tone(in) {
        const AudioClip::Recording& recording = clip.GetRecording();
        part = recording.samples;
        if (recording.file.empty()) return;
        file = std::make_unique<SoundFile>(recording.file);
        unpacked.resize(8192);
    }

    std::span<const int16_t> NextPart() {
        if (!file) return tone.loop ? std::span(clip.GetRecording().samples) : std::span<const int16_t>();
        size_t count = file->Read(unpacked);
        if (count == 0 && tone.loop) {
            file->Rewind();
            count = file->Read(unpacked);
        }
        return std::span(unpacked).first(count);
    }

    // To the next pair of samples, if there is one.
    bool Step() {
        now = next;
        if (part.size() < 2) part = NextPart();
        if (part.size() < 2) {
            next = {};
            return !std::exchange(isOver, true);
        }
        next = {static_cast<float>(part[0]), static_cast<float>(part[1])};
        part = part.subspan(2);
        return true;
    }

    // Adds itself to the sum. Tells whether there is more to come.
    bool AddTo(std::span<float> sum) {
        const float step = 1 / (std::max(tone.fade, kShortestFade) * kRate);
        for (size_t i = 0; i + 1 < sum.size(); i += 2) {
            level = Towards(level, target, step);
            if (level == 0 && target == 0) return !ends;
            for (; way >= 1; --way) {
                if (!Step()) return false;
            }
            const float between = static_cast<float>(way), loud = level * tone.volume;
            for (size_t side = 0; side < 2; ++side) {
                sum[i + side] += (now[side] + (next[side] - now[side]) * between) * loud;
            }
            way += tone.pitch;
        }
        return true;
    }
};

std::shared_ptr<Mixer::Voice> Mixer::Play(const AudioClip& clip, const Tone& tone) {
    auto voice = std::make_shared<Voice>(clip, tone);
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

bool Mixer::IsQuiet() {
    const std::lock_guard lock(_lock);
    return _paused && _level == 0;
}

float Mixer::TurnDown(float left, float right) {
    constexpr float kDown = 1 / (0.01f * kRate), kUp = 1 / (0.25f * kRate);  // at once, and slowly back
    const float energy = (left * left + right * right) / 2;
    _energy += (energy - _energy) * (energy > _energy ? kDown : kUp);
    // Three times as many decibels above what is calm are heard as one.
    return _energy > kCalm * kCalm ? 1 / std::cbrt(_energy / (kCalm * kCalm)) : 1;
}

void Mixer::Fill(std::span<int16_t> samples) {
    const std::lock_guard lock(_lock);
    _sum.assign(samples.size(), 0);
    if (!_paused || _level > 0) {
        std::erase_if(_voices, [&](const auto& voice) { return !voice->AddTo(_sum); });
    }
    for (size_t i = 0; i + 1 < samples.size(); i += 2) {
        _level = Towards(_level, _paused ? 0 : 1, 1 / (kShortestFade * kRate));
        const float loud = _level * TurnDown(_sum[i], _sum[i + 1]);
        for (size_t side = 0; side < 2; ++side)
            samples[i + side] = static_cast<int16_t>(Softened(_sum[i + side] * loud));
    }
}

}  // namespace Engine
