/*
 * Prints the formatted line, then the exception's text if PrintExceptionDetails is set; otherwise
 * the formatter has already put the exception into the line.
 */
#include "Framework/Core/Logging/ConsoleAppender.h"

#include <cstdio>

#include "Engine/Core/Text.h"
#include "Framework/Core/Logging/LogData.h"

namespace ZazaVediv::Framework {

void ConsoleAppender::Write(const LogData& data) {
    std::puts(_formatter.Build(data).c_str());
    if (data.exception && _formatter.Options() & FormatOptions::PrintExceptionDetails) {
        std::puts(Engine::Text::Of(*data.exception).c_str());
    }
}

}  // namespace ZazaVediv::Framework
