/*
 * Mixes and shapes stereo samples in place. Add lays one sound over another, Echo and Room feed
 * delayed samples back in, and Close and Trim settle where the sound ends. Both sides must stay
 * equally long, because Size looks at the left one only and the loops index both by it.
 */
#include "Tools/MakeSounds/Sound.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Geometry.h"

namespace {

constexpr size_t Samples(float seconds) { return static_cast<size_t>(seconds * kRate + 0.5f); }

}  // namespace

void Sound::Resize(size_t size) {
    for (auto& side : sides) side.resize(size);
}

float Sound::Peak() const {
    float peak = 0;
    for (const auto& side : sides) {
        for (const float sample : side) peak = std::max(peak, std::abs(sample));
    }
    return peak;
}

// The farther side gets quieter while the nearer keeps its full volume: a side of 0.5 gives 0.5 on
// the left and 1 on the right. The sound grows when the other reaches beyond its end.
void Sound::Add(const Sound& other, float at, float volume, float side) {
    const size_t begin = Samples(at);
    Resize(std::max(Size(), begin + other.Size()));
    for (size_t ear = 0; ear < 2; ++ear) {
        const float loud = volume * std::min(1.0f, ear == 0 ? 1 - side : 1 + side);
        for (size_t i = 0; i < other.Size(); ++i) sides[ear][begin + i] += other.sides[ear][i] * loud;
    }
}

void Sound::Scale(float volume) {
    for (auto& side : sides) {
        for (float& sample : side) sample *= volume;
    }
}

void Sound::Echo(float seconds, float volume) {
    Lengthen(seconds * 4);
    const size_t late = Samples(seconds);
    for (auto& side : sides) {
        // The earlier sample already holds its own echo, so repeats follow from one pass: with a
        // volume of 0.5 they have 0.5, 0.25, 0.125. Going backwards would leave just one.
        for (size_t i = late; i < side.size(); ++i) side[i] += side[i - late] * volume;
    }
}

void Sound::Room(float seconds, float volume) {
    // Eight ways through the room, of lengths that never fall together. What comes out of each goes into all others.
    constexpr std::array kWays = {1103, 1327, 1511, 1747, 1949, 2137, 2377, 2593};
    struct Way {
        std::vector<float> air;
        float keeps, wall = 0;
    };
    std::vector<Way> ways;
    for (const int way : kWays) {
        const auto length = static_cast<float>(way);
        // Chosen so that the rounds made within the given seconds multiply to 0.001, which is 60
        // dB less. For 0.8 seconds the way of 1103 samples keeps about 0.81 each round.
        ways.push_back({std::vector<float>(way), std::pow(0.001f, length / (seconds * kRate))});
    }
    Lengthen(seconds);
    float low = 0;  // a room full of bass would only be muddy
    for (size_t i = 0; i < Size(); ++i) {
        const float dry = (sides[0][i] + sides[1][i]) / 2;
        low += (dry - low) * 0.04f;
        float sum = 0;
        for (Way& way : ways) {
            // Walls swallow the high tones first.
            way.wall += (way.air[i % way.air.size()] * way.keeps - way.wall) * 0.6f;
            sum += way.wall;
        }
        float ear[2] = {0, 0};
        for (size_t w = 0; w < ways.size(); ++w) {
            ear[w % 2] += ways[w].wall;
            // The slot just read is filled anew, so it is heard again one length later. With eight
            // ways, taking off a quarter of the sum mixes them without adding energy; another
            // number of ways needs another divisor.
            ways[w].air[i % ways[w].air.size()] = dry - low + ways[w].wall - sum / 4;
        }
        for (size_t side = 0; side < 2; ++side) sides[side][i] += ear[side] * volume;
    }
}

void Sound::Close(size_t size) {
    for (auto& side : sides) {
        side.resize(std::max(side.size(), size));
        // With a size of 100, sample 250 is added to sample 50, so even a tail longer than the
        // piece finds its place.
        for (size_t i = size; i < side.size(); ++i) side[i % size] += side[i];
        side.resize(size);
    }
}

void Sound::Trim() {
    // That is 60 dB below the peak. In utter silence the limit is 0, nothing lies below it, and
    // the length stays.
    const float heard = Peak() / 1000;
    size_t size = Size();
    while (size > 0 && std::abs(sides[0][size - 1]) < heard && std::abs(sides[1][size - 1]) < heard) --size;
    Resize(size);
    // The last hundredth of a second fades down to 0, or the cut could click.
    const size_t end = std::min(size, Samples(0.01f));
    for (auto& side : sides) {
        for (size_t i = 0; i < end; ++i) side[size - 1 - i] *= static_cast<float>(i) / static_cast<float>(end);
    }
}
