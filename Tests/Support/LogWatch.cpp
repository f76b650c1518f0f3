#include "Tests/Support/LogWatch.h"

LogWatch::LogWatch() {
    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
    _connection = Engine::Log::OnEntry.Subscribe(nullptr, [this](const Engine::Log::Entry& entry) {
        lines.push_back({entry.channel, entry.text});
    });
}

LogWatch::~LogWatch() { Engine::Log::PrintToConsole(Engine::Log::Console::Problems); }
