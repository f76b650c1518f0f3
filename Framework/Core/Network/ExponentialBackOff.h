#pragma once

#include <algorithm>
#include <cmath>

namespace ZazaVediv::Framework {

// How long to wait before each new try, in milliseconds: longer every time, up to a limit.
class ExponentialBackOff {
  public:
    explicit ExponentialBackOff(int initialInterval = 500, int maxInterval = 3'600'000, float multiplier = 4)
        : _maxInterval(maxInterval), _multiplier(multiplier), _currentInterval(initialInterval) {}

    int Next() {
        const int interval = _currentInterval;
        IncrementInterval();
        return interval;
    }
    void IncrementInterval() {
        const double next = std::floor(_multiplier * static_cast<float>(_currentInterval));
        _currentInterval = static_cast<int>(std::min<double>(next, _maxInterval));
    }

  private:
    int _maxInterval;
    float _multiplier;
    int _currentInterval;
};

}  // namespace ZazaVediv::Framework
