#include "Tools/MakeSounds/Wave.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Random.h"

using namespace Engine;

namespace {

// Answers the next sample at that pitch.
using Wave = std::function<float(float pitch)>;

// A tone and its overtones: so loud is each, from the tone itself on.
Wave Tone(std::vector<float> overtones) {
    return [overtones = std::move(overtones), turn = 0.0f](float pitch) mutable {
        turn += pitch / kRate;
        turn -= std::floor(turn);
        float value = 0;
        for (size_t i = 0; i < overtones.size(); ++i) {
            const auto times = static_cast<float>(i + 1);
            if (overtones[i] != 0 && pitch * times < 16000) value += overtones[i] * std::sin(2 * kPi * turn * times);
        }
        return value;
    };
}

// Passes what lies near a pitch, or all below it.
struct Filter {
    float low = 0, band = 0;

    void Take(float sample, float pitch, float damping) {
        const float way = 2 * std::sin(kPi * std::min(pitch, kRate / 7) / kRate);
        low += way * band;
        band += way * (sample - low - damping * band);
    }
};

Wave Noise() {
    // Filtered twice, or it would hiss.
    return [random = Random(1), first = Filter(), second = Filter()](float pitch) mutable {
        first.Take(random.Float(-1, 1), pitch, 1);
        second.Take(first.band, pitch, 1);
        return second.band;
    };
}

// A plucked string begins as a short noise, which goes round and round in it and loses its edges.
Wave String() {
    return [string = std::vector<float>(), at = size_t{0}, last = 0.0f](float pitch) mutable {
        const float length = kRate / pitch - 0.5f;  // the mean of two samples is late by half a sample
        if (string.empty()) {
            const size_t plucked = static_cast<size_t>(length) + 2;
            string.resize(plucked * 2);  // it may become lower by an octave
            Random random(1);
            Filter finger;
            float sum = 0;
            const std::span noise(string.end() - static_cast<ptrdiff_t>(plucked), string.end());
            for (float& sample : noise) {
                finger.Take(random.Float(-1, 1), 2500, 1);
                sum += sample = finger.low;
            }
            for (float& sample : noise) sample -= sum / static_cast<float>(plucked);
        }
        const size_t size = string.size(), whole = static_cast<size_t>(length);
        const float part = length - static_cast<float>(whole);
        const float a = string[(at + size - whole) % size], b = string[(at + size - whole - 1) % size];
        const float now = a + (b - a) * part;
        string[at] = (now + std::exchange(last, now)) * 0.499f;
        return string[std::exchange(at, (at + 1) % size)] * 2;
    };
}

const std::map<std::string, std::function<Wave()>> kWaves = {
    {"sine", [] { return Tone({1}); }},
    {"flute",
     [] {
         return Tone({1, 0.15f, 0.11f, 0, 0.04f});
     }},
    {"reed",
     [] {
         return Tone({0.8f, 0, 0.27f, 0, 0.16f, 0, 0.11f});
     }},
    {"bow",
     [] {
         return Tone({0.6f, 0.3f, 0.2f, 0.15f, 0.12f, 0.1f, 0.09f, 0.08f});
     }},
    {"noise", Noise},
    {"string", String},
};

// From one measure to the other, at first faster when it bends.
float Glide(float from, float to, float bend, float way) {
    return from == to ? from : to * std::pow(from / to, std::pow(1 - way, bend));
}

}  // namespace

bool IsWave(const std::string& name) { return kWaves.contains(name); }

Sound RenderWave(const Line& line, float pitch, float seconds) {
    const Wave wave = kWaves.at(line.what)();
    Filter filter;
    const float length = line.length.Of(seconds), softEnd = std::min(0.03f, length * 0.3f);
    std::vector<float> samples(static_cast<size_t>(length * kRate));
    for (size_t i = 0; i < samples.size(); ++i) {
        const float way = static_cast<float>(i) / static_cast<float>(samples.size()), now = way * length;
        float tone = Glide(line.from.Of(pitch), line.to.Of(pitch), line.bend.number, way);
        if (line.wobble.number > 0) {
            const float begins = std::min(1.0f, now / 0.3f);
            tone *= std::exp2(line.wobble.number / 12 * begins * std::sin(2 * kPi * 5.3f * now));
        }
        float value = wave(tone);
        if (line.cut.number > 0) {
            filter.Take(value, Glide(line.cut.Of(pitch), line.cutto.Of(pitch), line.bend.number, way), 1.2f);
            value = filter.low;
        }
        const float rise = std::min(1.0f, now / line.attack.number), end = std::min(1.0f, (length - now) / softEnd);
        samples[i] = value * rise * rise * (3 - 2 * rise) * std::pow(1 - way, line.fall.number) * end;
    }
    return {{samples, samples}};
}
