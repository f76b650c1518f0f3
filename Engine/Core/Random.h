#pragma once

#include <cstdint>
#include <span>
#include <utility>

namespace Engine {

// Random numbers that are the same on every machine for the same seed. The standard library's distributions differ
// between versions, so these are our own.
class Random {
  public:
    explicit Random(uint64_t seed) : _state(seed) {}

    // Each of the 2^64 values is equally likely.
    uint64_t Next() {
        uint64_t z = (_state += 0x9E3779B97F4A7C15);
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
    // A whole number from `from` up to, but not including, `to`; `from` when the range is empty.
    int Int(int from, int to) {
        if (to <= from) return from;
        const uint64_t range = static_cast<uint64_t>(int64_t{to} - from);
        return static_cast<int>(from + static_cast<int64_t>((Next() >> 32) * range >> 32));
    }
    // A number from `from` to `to`, both included.
    float Float(float from, float to) {
        return from + (to - from) * (static_cast<float>(Next() >> 40) / static_cast<float>((1 << 24) - 1));
    }
    // True in so many of 100 cases.
    bool Percent(float chance) { return Float(0, 100) < chance; }

    template <class T>
    void Shuffle(std::span<T> items) {
        for (size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[Int(0, static_cast<int>(i))]);
    }

    // Draws that decide what happens in the game.
    static Random& Rules();
    // Draws that only change how it looks and sounds, so that they never shift the rules.
    static Random& Looks();
    // Starts both streams anew.
    static void Seed(uint64_t seed);

  private:
    uint64_t _state;
};

}  // namespace Engine
