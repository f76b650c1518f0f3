/*
 * Measures how loud a sound seems to a listener. Each side runs through two filters in a row, its
 * energy is gathered in tenths of a second, and four neighbouring tenths make a passage. The mean
 * of the passages that are loud enough is turned into decibels. Energies of the sides are added,
 * so the same signal on both counts 3 dB more than on one.
 */
#include "Tools/MakeSounds/Loudness.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Geometry.h"

namespace {

// One of the two filters that stand for the ear, as ITU-R BS.1770 describes them.
struct EarFilter {
    // Head and Ear fill these by position, so their order matters.
    double b0, b1, b2, a1, a2;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double Next(double x) {
        const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        // The older values have to be moved first, or they would be overwritten.
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        return y;
    }
};

// The head makes high tones louder.
EarFilter Head() {
    const double k = std::tan(Engine::kPi * 1681.97 / kRate), q = 0.70718, high = 1.58489, middle = 1.25874;
    const double a = 1 + k / q + k * k;
    return {(high + middle * k / q + k * k) / a, 2 * (k * k - high) / a, (high - middle * k / q + k * k) / a,
            2 * (k * k - 1) / a, (1 - k / q + k * k) / a};
}
// Very low ones are hardly heard.
EarFilter Ear() {
    const double k = std::tan(Engine::kPi * 38.1355 / kRate), q = 0.50033;
    const double a = 1 + k / q + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / a, (1 - k / q + k * k) / a};
}

}  // namespace

float Loudness(const Sound& sound, float range) {
    // The energy of each tenth of a second
    std::vector<double> tenths(sound.Size() * 10 / static_cast<size_t>(kRate) + 4);
    for (const auto& side : sound.sides) {
        // The filters remember earlier samples, so each side needs fresh ones.
        EarFilter head = Head(), ear = Ear();
        for (size_t i = 0; i < side.size(); ++i) {
            const double heard = ear.Next(head.Next(side[i]));
            tenths[i * 10 / static_cast<size_t>(kRate)] += heard * heard / (kRate * 0.4);
        }
    }
    std::vector<double> passages;
    // Passages begin a tenth apart and overlap. The four spare tenths guarantee at least one, even
    // for an empty sound.
    for (size_t i = 0; i + 4 <= tenths.size(); ++i) {
        passages.push_back(tenths[i] + tenths[i + 1] + tenths[i + 2] + tenths[i + 3]);
    }
    // A range of 10 admits passages down to a tenth of the highest energy, and 0 only the loudest.
    const double least = *std::ranges::max_element(passages) * std::pow(10, -range / 10);
    double sum = 0, count = 0;
    for (const double passage : passages) {
        if (passage >= least) sum += passage, ++count;
    }
    return static_cast<float>(10 * std::log10(sum / count + 1e-12) - 0.691);
}
