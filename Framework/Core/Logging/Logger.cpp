/*
 * Keeps the tree of loggers and finds the level and appender that apply to each. Create walks a
 * dotted name down from the parent and adds what is missing; Level and Appender walk up until they
 * meet a value that is set. One mutex guards children and appenders, while levels are atomic and
 * need no lock.
 */
#include "Framework/Core/Logging/Logger.h"

#include <mutex>

#include "Engine/Core/Error.h"
#include "Framework/Core/Logging/EngineConsoleAppender.h"
#include "Framework/Core/Logging/LogData.h"

namespace ZazaVediv::Framework {
namespace {

// Marks a logger without a level of its own; Level() goes on to its parent.
constexpr LogLevel kInherited{-1};
constexpr LogLevel kDefaultLogLevel = LogLevel::Warn;

// Guards the children and the appenders of all loggers.
std::mutex& Tree() {
    static std::mutex mutex;
    return mutex;
}

}  // namespace

Logger::Logger(std::string category, Logger* parent)
    : _parent(parent), _category(std::move(category)), _fullCategoryName(_category), _level(kInherited) {
    // The null test must come first: while the global logger is being constructed, a call to
    // Global() would re-enter its own initialization. Loggers directly below Global leave its name
    // out, so "A" stays "A" and its child becomes "A.B".
    if (!parent) {
        _level = kDefaultLogLevel;
        _appender = std::make_shared<EngineConsoleAppender>();
    } else if (parent != &Global()) {
        _fullCategoryName = parent->_fullCategoryName + "." + _category;
    }
}

Logger& Logger::Global() {
    static Logger& global = *new Logger("Global", nullptr);  // loggers outlive everything that may log
    return global;
}

Logger& Logger::Factory::Create(const std::type_info& type) { return Create(Engine::Text::TypeName(type.name())); }

Logger& Logger::Factory::Create(std::string_view categoryName, Logger& parent) {
    const std::lock_guard lock(Tree());
    Logger* logger = &parent;
    for (;;) {
        // "A.B" takes "A" as head, finds or makes it, and goes on with "B", which has no dot and
        // is returned. A dot at the start does not split, so ".A" is one name.
        const size_t dot = categoryName.find('.');
        const bool hasHead = dot != std::string_view::npos && dot > 0;
        const std::string_view head = hasHead ? categoryName.substr(0, dot) : categoryName;
        if (hasHead && dot + 1 == categoryName.size()) {
            throw Engine::InvalidArgument("Invalid category. Sub category cannot be empty.");
        }
        auto found = logger->_children.find(head);
        if (found == logger->_children.end()) {
            std::unique_ptr<Logger> child(new Logger(std::string(head), logger));
            found = logger->_children.emplace(head, std::move(child)).first;
        }
        logger = found->second.get();
        if (!hasHead) return *logger;
        categoryName.remove_prefix(dot + 1);
    }
}

std::unique_ptr<Logger> Logger::Factory::Detached(std::string categoryName) {
    return std::unique_ptr<Logger>(new Logger(std::move(categoryName), nullptr));
}

LogLevel Logger::Level() const {
    for (const Logger* logger = this; logger; logger = logger->_parent) {
        // Needs no lock, as _parent never changes after construction.
        const LogLevel level = logger->_level.load(std::memory_order_relaxed);
        if (level != kInherited) return level;
    }
    return kDefaultLogLevel;
}

std::shared_ptr<IAppender> Logger::Appender() const {
    const std::lock_guard lock(Tree());
    for (const Logger* logger = this; logger; logger = logger->_parent) {
        if (logger->_appender) return logger->_appender;
    }
    return nullptr;
}

void Logger::SetAppender(std::shared_ptr<IAppender> appender) {
    const std::lock_guard lock(Tree());
    // A null appender makes this logger use its parent's again; on a root it silences the entries
    // that reach it.
    _appender = std::move(appender);
}

void Logger::Write(LogLevel level, std::string_view message, const std::vector<Engine::Text::Argument>& args,
                   const std::exception* exception) const {
    // The shared pointer keeps the appender alive even if another thread replaces it meanwhile.
    // The lock is already released here, so an appender may use loggers itself without a deadlock.
    const auto appender = Appender();
    if (!appender) return;
    appender->Write({level, message, args, Engine::DateTime::Now(), _category, _fullCategoryName, exception});
}

}  // namespace ZazaVediv::Framework
