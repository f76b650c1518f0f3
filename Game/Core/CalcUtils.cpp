/*
 * Spends a level on the growth steps in order, each taking its share of the levels and starting
 * from the rounded result of the step before. The values for a stage need no steps and follow from
 * its number alone.
 */
#include "Game/Core/CalcUtils.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Numbers.h"

namespace ZazaVediv::Plonko {
namespace {

template <class Integer>
Integer Applied(const Modifier& step, Integer value, int times) {
    const auto start = static_cast<float>(value);
    // With zero times both forms leave the value as it is, which level 1 relies on. Any action but
    // "multiply" adds.
    const float grown = step.action == "multiply" ? std::pow(step.value, static_cast<float>(times)) * start
                                                  : static_cast<float>(times) * step.value + start;
    return Engine::RoundTo<Integer>(grown);
}

// Base 100, times 1.1 from level 1, plus 5 from level 4, asked for level 5: the first step covers
// three levels but grows twice, to 121; the last takes the two left and gives 131.
template <class Integer>
Integer Grown(Integer value, std::span<const Modifier> steps, int level) {
    for (size_t i = 0; i < steps.size() && level > 0; ++i) {
        const bool isLast = i + 1 == steps.size();
        // The last step has no successor to end it, so it takes all the levels that remain.
        const int length = isLast ? level : steps[i + 1].fromLevel - steps[i].fromLevel;
        // The base value already is level 1, so the first step has one level less to go.
        const int levels = std::min(level, length);
        value = Applied(steps[i], value, i == 0 ? levels - 1 : levels);
        level -= levels;
    }
    return value;
}

}  // namespace

int32_t CalcUtils::Calculate(int32_t baseValue, std::span<const Modifier> modifiers, int level) {
    return Grown(baseValue, modifiers, level);
}

int64_t CalcUtils::CalculateExperience(int64_t baseValue, std::span<const Modifier> modifiers, int level) {
    return Grown(baseValue, modifiers, level);
}

int CalcUtils::CalculateTP(int stage) {
    // Band 1 ends below 10 * 1 * 2 = 20 and band 2 below 10 * 2 * 3 = 60, so stage 59 gives 2 and
    // stage 60 gives 3.
    int band = 1;
    while (stage >= 10 * band * (band + 1)) ++band;
    return band;
}

int CalcUtils::GetGiftChestCoin(int stage) {
    // Rounds up before the fixed part is added: stage 1 gives 4 + 220 = 224.
    return Engine::TruncateTo<int>(std::ceil(static_cast<float>(stage) * 3.2f)) + 220;
}

}  // namespace ZazaVediv::Plonko
