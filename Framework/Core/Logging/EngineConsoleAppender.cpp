/*
 * Sends formatted entries to the engine's log, on a channel chosen by severity, and adds the
 * exception in a second call when the formatter's options leave it out of the line.
 */
#include "Framework/Core/Logging/EngineConsoleAppender.h"

#include "Engine/Core/Log.h"
#include "Framework/Core/Logging/DefaultFormatter.h"
#include "Framework/Core/Logging/LogData.h"

namespace ZazaVediv::Framework {

using Engine::Log;

EngineConsoleAppender::EngineConsoleAppender() : EngineConsoleAppender(std::make_unique<DefaultFormatter>()) {}

void EngineConsoleAppender::Write(const LogData& data) {
    // Lower numbers are more severe: Fatal (10) and Error (20) go to Error, Warn (30) to Warning,
    // and Info (40) and beyond to Plain.
    const Log::Channel channel = data.logLevel <= LogLevel::Error  ? Log::Channel::Error
                                 : data.logLevel == LogLevel::Warn ? Log::Channel::Warning
                                                                   : Log::Channel::Plain;
    Log::Write(channel, _formatter->Build(data));
    if (data.exception && _formatter->Options() & FormatOptions::PrintExceptionDetails) {
        Log::Exception(*data.exception);
    }
}

}  // namespace ZazaVediv::Framework
