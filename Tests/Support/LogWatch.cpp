/*
 * Copies each log entry into lines through a listener and silences the console until the
 * destructor lets problems through again.
 */
#include "Tests/Support/LogWatch.h"

LogWatch::LogWatch()
    : _listener([this](const Engine::Log::Entry& entry) {
          lines.push_back({entry.channel, entry.text});
      }) {
    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
}

LogWatch::~LogWatch() { Engine::Log::PrintToConsole(Engine::Log::Console::Problems); }
