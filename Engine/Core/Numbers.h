#pragma once

#include <cmath>
#include <limits>
#include <type_traits>

namespace Engine {

// A float or double as an integer, rounded half to even. Out of range gives the nearest end, "not a number" gives 0:
// growth formulas leave the range at high stages, and a plain conversion would be undefined.
template <class Integer, class Real>
Integer RoundTo(Real value) {
    static_assert(std::is_integral_v<Integer> && std::is_floating_point_v<Real>);
    if (std::isnan(value)) return 0;
    const Real rounded = std::nearbyint(value);
    // The largest integer rounds up when written as a Real, hence ">=".
    if (rounded >= static_cast<Real>(std::numeric_limits<Integer>::max())) return std::numeric_limits<Integer>::max();
    if (rounded <= static_cast<Real>(std::numeric_limits<Integer>::min())) return std::numeric_limits<Integer>::min();
    return static_cast<Integer>(rounded);
}

// The same with the fraction cut off.
template <class Integer, class Real>
Integer TruncateTo(Real value) {
    return RoundTo<Integer>(std::trunc(value));
}

// The sum, kept within the type's range.
template <class Integer>
Integer Sum(Integer a, Integer b) {
    Integer sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? std::numeric_limits<Integer>::max() : std::numeric_limits<Integer>::min();
}

}  // namespace Engine
