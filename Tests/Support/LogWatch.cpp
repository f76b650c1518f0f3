#include "Tests/Support/LogWatch.h"

LogWatch::LogWatch() {
    Engine::Log::PrintToConsole(false);
    _connection = Engine::Log::OnEntry.Subscribe(nullptr, [this](const Engine::Log::Entry& entry) {
        lines.push_back({entry.channel, entry.text});
    });
}

LogWatch::~LogWatch() { Engine::Log::PrintToConsole(true); }
