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
    // What stands in a report besides, one line a name. An empty value takes the line away.
    static void Describe(const std::string& name, const std::string& value);
    // Remembers what just happened. Log entries come by themselves.
    static void LeaveBreadcrumb(std::string_view text);
    // How many of the last ones are in the report: fifty at most, and until told otherwise.
    static void ShowBreadcrumbs(int count);

    // The report of an earlier run, once. The file stays under another name until the next one.
    static std::optional<std::string> TakeLast(const std::string& file);
    // Deletes them, and a crash leaves none any more: the player's data is to go.
    static void StopAndRemove(const std::string& file);
};

}  // namespace Engine
