#pragma once

#include <optional>
#include <random>
#include <string>

namespace Tarvo::Core::QLogger {

// Decides whether something is logged that only a share of all cases, or of all players, should log.
class LogSampler {
  public:
    LogSampler(double sampleRate, bool sampleByUser) : _sampleRate(sampleRate), _sampleByUser(sampleByUser) {}

    // By player, each keeps his first answer; without an ID the last player's counts.
    bool IsSampled(const std::optional<std::string>& userId) {
        if (!_sampleByUser) return Draw(_random);
        if (userId && userId != _userId) {
            _userId = userId;
            std::mt19937 random(static_cast<uint32_t>(std::hash<std::string>()(*userId)));
            _isUserSampled = Draw(random);
        }
        return _isUserSampled;
    }

  private:
    bool Draw(std::mt19937& random) const {
        return static_cast<double>(random()) / (static_cast<double>(random.max()) + 1) <= _sampleRate;
    }

    const double _sampleRate;
    const bool _sampleByUser;
    std::mt19937 _random{std::random_device()()};
    std::optional<std::string> _userId;
    bool _isUserSampled = false;
};

}  // namespace Tarvo::Core::QLogger
