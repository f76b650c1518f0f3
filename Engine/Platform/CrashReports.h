#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Writes a readable report when the program crashes: the signal, what Describe was told, the last breadcrumbs, and the
// stack. Debuggers, core dumps and sanitisers still get the crash.
class CrashReports {
  public:
    // From now on a crash writes its report into that file, behind those that nobody has taken yet. The heading names
    // the program.
    static void Start(const std::string& file, const std::string& heading);
    // Adds a line "name: value" to every later report, or replaces it. An empty value takes it out.
    static void Describe(const std::string& name, const std::string& value);
    // Remembers what just happened. Log entries come by themselves.
    static void LeaveBreadcrumb(std::string_view text);
    // How many of the last breadcrumbs a report shows: at most fifty, which is also the default.
    static void ShowBreadcrumbs(int count);

    // The reports of earlier runs; a second call finds none. The file is renamed and kept until the next report.
    static std::optional<std::string> TakeLast(const std::string& file);
    // Deletes all reports and writes no more, for players who have their data deleted.
    static void StopAndRemove(const std::string& file);
};

}  // namespace Engine
