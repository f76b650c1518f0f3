/*
 * Writes a message to standard output with its time, logger name and level, and an exception on an
 * indented line below.
 */
#include <cstdio>

#include "Engine/Core/Text.h"
#include "Packages/Logger/Appenders.h"

namespace Tarvo::Core::QLogger {

void ConsoleAppender::WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                                   const std::exception* exception, const std::string&,
                                   const Engine::DateTime& timeOccurred) {
    // Indexed by the level's number, so the order must match LogLevel.
    static constexpr const char* kWords[] = {"TRACE", "DEBUG", "INFO", "WARN", "ERROR"};
    std::string line = Engine::Text::Format("{0:yyyy-MM-dd HH:mm:sszzz} [{1}] {2}: {3}", timeOccurred, name,
                                            kWords[static_cast<int>(level)], message);
    if (exception) line += "\n  Exception: " + Engine::Text::Of(*exception);
    line += '\n';
    // One call for the whole message, so threads cannot split it.
    std::fwrite(line.data(), 1, line.size(), stdout);
}

}  // namespace Tarvo::Core::QLogger
