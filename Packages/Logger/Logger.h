#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>

#include "Packages/Logger/Config.h"
#include "Packages/Logger/PrintUtil.h"

namespace Tarvo::Core::QLogger {

class Logger;

// One message on its way to the outputs.
struct LogMessage {
    const class Logger* Logger;
    LogLevel Level;
    std::string Message;
    const std::exception* Exception;  // only lives as long as the call
    std::string LogStackTrace;        // empty unless an output asked for it
    Engine::DateTime TimeOccurred;
};

// Hands messages to the outputs: at once, unless another one is set that keeps them until it is asked.
class QLoggerDispatcher {
  public:
    virtual ~QLoggerDispatcher() = default;
    virtual void AddLogMessage(const LogMessage& message);
    virtual void ProcessLoggedMessages() {}
};

// Logs under a name. The configuration decides for each level where that goes; where it goes nowhere, a call costs one
// comparison, and no value is turned into text. "{0}" stands for the first value; a function among the values is only
// called for a message that is written.
class Logger {
  public:
    // Lives until the program ends; see LoggerFactory.
    explicit Logger(std::string name);
    Logger(const Logger&) = delete;

    const std::string& Name() const { return _name; }
    bool IsEnabled(LogLevel level) const { return Mask(level) != 0; }

    template <class... Values>
    void Log(LogLevel level, const std::exception* exception, std::string_view message, const Values&... values) {
        if (IsEnabled(level)) DoLog(level, exception, message, std::array<Argument, sizeof...(Values)>{Of(values)...});
    }
    void Trace(const auto&... what) { LogAny(LogLevel::Trace, what...); }
    void Debug(const auto&... what) { LogAny(LogLevel::Debug, what...); }
    void Info(const auto&... what) { LogAny(LogLevel::Info, what...); }
    void Warn(const auto&... what) { LogAny(LogLevel::Warn, what...); }
    void Error(const auto&... what) { LogAny(LogLevel::Error, what...); }

    void WriteMessageToAppenders(const LogMessage& message) const;

    static QLoggerDispatcher& Dispatcher() { return *DispatcherInstance(); }
    static void SetDispatcher(std::shared_ptr<QLoggerDispatcher> dispatcher) {
        DispatcherInstance() = std::move(dispatcher);
    }

  private:
    static constexpr int kLevels = 5;

    // A value that is only looked at once the message is written.
    struct Argument {
        const void* value;
        std::string (*toText)(const void*);
        const std::exception* exception;
    };
    template <class T>
    static Argument Of(const T& value) {
        const auto toText = [](const void* untyped) -> std::string {
            const T& typed = *static_cast<const T*>(untyped);
            if constexpr (std::is_invocable_v<const T&>) return PrintUtil::ConvertToString(typed());
            else return PrintUtil::ConvertToString(typed);
        };
        if constexpr (std::is_base_of_v<std::exception, T>) return {&value, toText, &value};
        else return {&value, toText, nullptr};
    }

    // The message comes first, or an exception before it.
    template <class First, class... Others>
    void LogAny(LogLevel level, const First& first, const Others&... others) {
        if constexpr (std::is_base_of_v<std::exception, First>) Log(level, &first, others...);
        else Log(level, nullptr, first, others...);
    }

    uint32_t Mask(LogLevel level) const {
        const auto index = static_cast<unsigned>(level);
        return index < kLevels ? _appenders[index].load(std::memory_order_relaxed) : 0;
    }
    void ConfigureAppenders();
    void DoLog(LogLevel level, const std::exception* exception, std::string_view message,
               std::span<const Argument> arguments);
    static std::shared_ptr<QLoggerDispatcher>& DispatcherInstance();

    const std::string _name;
    std::array<std::atomic<uint32_t>, kLevels> _appenders{};  // a bit for each output, by level
    std::array<std::atomic<bool>, kLevels> _usesStackTrace{};
};

struct LoggerFactory {
    // One logger for each name.
    static Logger& ForName(const std::string& name);
    template <class T>
    static Logger& ForType() {
        static Logger& logger = ForName(Engine::Text::TypeName(typeid(T).name()));
        return logger;
    }
};

// The logger of a type: Log<Shop>().Warn("{0} is missing", name).
template <class T>
Logger& Log() {
    return LoggerFactory::ForType<T>();
}

}  // namespace Tarvo::Core::QLogger
