/*
 * Keeps log entries in memory, so that a test can count them by channel or search their text.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Engine/Core/Log.h"

// Collects the log while it lives and keeps it off the console.
class LogWatch {
  public:
    LogWatch();
    ~LogWatch();

    struct Line {
        Engine::Log::Channel channel;
        std::string text;
    };
    std::vector<Line> lines;

    int Count(Engine::Log::Channel channel) const {
        return static_cast<int>(std::ranges::count(lines, channel, &Line::channel));
    }
    bool Contains(std::string_view part) const {
        return std::ranges::any_of(lines, [&](const Line& line) { return line.text.find(part) != std::string::npos; });
    }

  private:
    // Declared after lines, so it is made later and destroyed earlier, and no entry can arrive
    // while the list does not exist.
    const Engine::Log::Listener _listener;
};
