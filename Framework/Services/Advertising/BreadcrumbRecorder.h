#pragma once

#include <string>

#include "Engine/Platform/CrashReports.h"

namespace ZazaVediv::Framework {

// What happened to advertisements stands in crash reports, marked: they are the likeliest to take too much memory.
class BreadcrumbRecorder {
  public:
    static void Log(const std::string& message) { Engine::CrashReports::LeaveBreadcrumb("[!] " + message); }
};

}  // namespace ZazaVediv::Framework
