#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Leaves a readable text behind when the program crashes: the signal, what it was told about itself, what the log said
// last, and the stack. Nothing else changes: debuggers, core dumps and sanitisers get the crash as if nobody had
// listened.
class CrashReports {
  public:
    // From now on. The heading names the program.
    static void Start(const std::string& file, const std::string& heading);
    // What stands in a report besides, one line a name.
    static void Describe(const std::string& name, const std::string& value);
    // Remembers what just happened; the last fifty are in the report. Log entries come by themselves.
    static void LeaveBreadcrumb(std::string_view text);

    // The report of an earlier run, once. The file stays under another name until the next one.
    static std::optional<std::string> TakeLast(const std::string& file);
    static void Remove(const std::string& file);
};

}  // namespace Engine
