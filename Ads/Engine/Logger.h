#pragma once

#include <string_view>

namespace Tarvo::Ads {

// Warnings for somebody who looks for a fault in the way that ads are used. Silent until switched on.
class Logger {
  public:
    static void LogWarning(std::string_view message);
    // Together with the SDK's own log.
    static void SetEnabled(bool enabled);
    static void SetMemoryLogEnabled(bool enabled);

  private:
    static inline bool _enabled = false;
};

}  // namespace Tarvo::Ads
