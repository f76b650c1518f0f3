#pragma once

#include <exception>
#include <string>

#include "Engine/Core/DateTime.h"

namespace Tarvo::Core::QLogger {

enum class LogLevel { Trace, Debug, Info, Warn, Error };

// Where messages go. Called from any thread.
class IAppender {
  public:
    virtual ~IAppender() = default;
    virtual void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                              const std::exception* exception) = 0;
};

// One that also wants to know when, and from where if it asks for it.
class AppenderBase : public IAppender {
  public:
    void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                      const std::exception* exception) override {
        WriteMessage(level, name, message, exception, {}, Engine::DateTime::UtcNow());
    }
    virtual bool UsesStackTrace() const { return false; }
    virtual bool UsesStackTraceForLevel(LogLevel) const { return false; }
    virtual void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                              const std::exception* exception, const std::string& stackTrace,
                              const Engine::DateTime& timeOccurred) = 0;
};

// "2024-03-05 07:08:09+00:00 [Shop] WARN: the message" on the standard output.
class ConsoleAppender : public AppenderBase {
  public:
    using AppenderBase::WriteMessage;
    void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                      const std::exception* exception, const std::string& stackTrace,
                      const Engine::DateTime& timeOccurred) override;
};

}  // namespace Tarvo::Core::QLogger
