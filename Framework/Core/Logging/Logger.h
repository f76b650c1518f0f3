#pragma once

#include <atomic>
#include <concepts>
#include <exception>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "Engine/Core/Format.h"
#include "Framework/Core/Logging/LogLevel.h"

namespace ZazaVediv::Framework {

class IAppender;

// The framework's log. Each class writes under its full type name: Logger::Of<Context>().Warn("No section {0}", name).
// Loggers form a tree along the dots of their names, below "Global"; level and appender are the nearest ones set on the
// way up. Warnings and worse are written unless somebody changes a level.
//
// An exception among the arguments is written apart and fills no placeholder. Logging never throws for a bad template,
// and may be done from any thread.
class Logger {
  public:
    // The logger of a class.
    template <class T>
    static Logger& Of() {
        static Logger& logger = Factory::Create(typeid(T));
        return logger;
    }
    // The root of all loggers.
    static Logger& Global();

    struct Factory {
        static Logger& Create(const std::type_info& type);
        // Makes the loggers that are missing on the way; the same name gives the same logger.
        static Logger& Create(std::string_view categoryName, Logger& parent = Global());
        // A root of its own, which nobody else finds.
        static std::unique_ptr<Logger> Detached(std::string categoryName);
    };

    const std::string& Category() const { return _category; }
    const std::string& FullCategoryName() const { return _fullCategoryName; }
    Logger* Parent() const { return _parent; }
    LogLevel Level() const;
    void SetLevel(LogLevel level) { _level = level; }
    std::shared_ptr<IAppender> Appender() const;
    void SetAppender(std::shared_ptr<IAppender> appender);

    bool IsLoggable(LogLevel level) const {
        return level != LogLevel::Off && level != LogLevel::All && Level() >= level;
    }

    template <class... Args>
    void Log(LogLevel level, std::string_view message, const Args&... args) const {
        if (!IsLoggable(level)) return;
        std::vector<Engine::Text::Argument> texts;
        const std::exception* exception = nullptr;
        [[maybe_unused]] const auto sort = [&](const auto& arg) {
            if constexpr (std::derived_from<std::decay_t<decltype(arg)>, std::exception>) exception = &arg;
            else texts.emplace_back(arg);
        };
        (sort(args), ...);
        Write(level, message, texts, exception);
    }
    template <class... Args>
    void Fatal(std::string_view message, const Args&... args) const {
        Log(LogLevel::Fatal, message, args...);
    }
    template <class... Args>
    void Error(std::string_view message, const Args&... args) const {
        Log(LogLevel::Error, message, args...);
    }
    template <class... Args>
    void Warn(std::string_view message, const Args&... args) const {
        Log(LogLevel::Warn, message, args...);
    }
    template <class... Args>
    void Info(std::string_view message, const Args&... args) const {
        Log(LogLevel::Info, message, args...);
    }
    template <class... Args>
    void Debug(std::string_view message, const Args&... args) const {
        Log(LogLevel::Debug, message, args...);
    }
    template <class... Args>
    void Trace(std::string_view message, const Args&... args) const {
        Log(LogLevel::Trace, message, args...);
    }
    template <class... Args>
    void Custom(std::string_view message, const Args&... args) const {
        Log(LogLevel::Custom, message, args...);
    }

  private:
    Logger(std::string category, Logger* parent);
    void Write(LogLevel level, std::string_view message, const std::vector<Engine::Text::Argument>& args,
               const std::exception* exception) const;

    Logger* _parent;
    std::string _category;
    std::string _fullCategoryName;
    std::map<std::string, std::unique_ptr<Logger>, std::less<>> _children;
    std::atomic<LogLevel> _level;
    std::shared_ptr<IAppender> _appender;
};

// Gives a class its Log(), under the class's own name.
template <class T>
class Logs {
  protected:
    static const Logger& Log() { return Logger::Of<T>(); }
};

}  // namespace ZazaVediv::Framework
