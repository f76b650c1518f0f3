#pragma once

#include <source_location>
#include <string>

namespace ZazaVediv::CustomLog {

// Log lines with the class that wrote them: "ENGINE : [Shop] : boom".
class C_Debug_ {
  public:
    static constexpr const char* TAG = "ENGINE";

    // Only in development builds.
    static void Log(const std::string& message, std::source_location from = std::source_location::current());
    static void LogWarning(const std::string& message, std::source_location from = std::source_location::current());
    static void LogError(const std::string& message, std::source_location from = std::source_location::current());

    // "[Shop]", or "[NoClass]" in a free function.
    static std::string CurrentClass(std::source_location from = std::source_location::current());
};

}  // namespace ZazaVediv::CustomLog
