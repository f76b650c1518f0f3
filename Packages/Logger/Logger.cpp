/*
 * Turns a log call into text and hands it to the outputs. DoLog fills the pattern and picks out
 * exceptions, the dispatcher passes the message on, and WriteMessageToAppenders calls each output
 * whose bit is set for the level. The bits come from ConfigureAppenders, which runs when a logger
 * is made and again when the configuration changes. A flag for each thread drops what is logged
 * while a message is being written.
 */
#include "Packages/Logger/Logger.h"

#include <execinfo.h>

#include <cctype>
#include <cstdlib>
#include <map>
#include <mutex>
#include <vector>

namespace Tarvo::Core::QLogger {
namespace {

// Whether each "{0}" has its value and no brace stands alone.
bool CanBeFilled(std::string_view pattern, size_t values) {
    // "{0} of {1}" passes with two values and fails with one. Doubled braces are skipped as pairs,
    // and in "{0:yyyy}" only the part before the colon is read as the index.
    for (size_t i = 0; i < pattern.size(); ++i) {
        if (pattern[i] != '{' && pattern[i] != '}') continue;
        if (pattern.substr(i + 1, 1) == pattern.substr(i, 1)) {
            ++i;
            continue;
        }
        const size_t end = pattern.find('}', i);
        if (pattern[i] == '}' || end == pattern.npos) return false;
        const auto index = Engine::Text::ToInteger(pattern.substr(i + 1, pattern.find_first_of(":}", i) - i - 1));
        if (!index || *index < 0 || static_cast<size_t>(*index) >= values) return false;
        i = end;
    }
    return true;
}

std::string CallStack() {
    void* frames[64];
    const int count = backtrace(frames, std::size(frames));
    char** names = backtrace_symbols(frames, count);
    std::string stack;
    for (int i = 2; names && i < count; ++i) (stack += names[i]) += '\n';  // without this and its caller
    // The strings lie in the same block as the array, so one free releases both; it also accepts
    // the null of a failed backtrace_symbols.
    std::free(names);
    return stack;
}

// True while this thread writes a message: what an output or a value logs meanwhile is lost.
thread_local bool isWriting = false;

}  // namespace

void QLoggerDispatcher::AddLogMessage(const LogMessage& message) { message.Logger->WriteMessageToAppenders(message); }

std::shared_ptr<QLoggerDispatcher>& Logger::DispatcherInstance() {
    // Never deleted, so code that logs while static objects are destroyed at exit still finds it.
    static auto* dispatcher = new std::shared_ptr<QLoggerDispatcher>(std::make_shared<QLoggerDispatcher>());
    return *dispatcher;
}

Logger::Logger(std::string name) : _name(std::move(name)) {
    ConfigureAppenders();
    // The callback holds a bare this, so the logger must outlive it; those made by ForName are
    // never freed.
    Config::OnConfigChanged([this] { ConfigureAppenders(); });
}

void Logger::ConfigureAppenders() {
    const auto config = Config::Current();
    for (int level = 0; level < kLevels; ++level) {
        const uint32_t mask = config->GetAppenders(_name, static_cast<LogLevel>(level));
        bool usesStackTrace = false;
        for (int bit = 0; bit < Config::MaxAppenders; ++bit) {
            if (!(mask >> bit & 1)) continue;
            const auto appender = std::dynamic_pointer_cast<AppenderBase>(Config::GetAppender(bit));
            usesStackTrace |= appender && appender->UsesStackTrace() &&
                              appender->UsesStackTraceForLevel(static_cast<LogLevel>(level));
        }
        _usesStackTrace[level] = usesStackTrace;
        _appenders[level] = mask;
    }
}

void Logger::DoLog(LogLevel level, const std::exception* exception, std::string_view message,
                   std::span<const Argument> arguments) {
    if (isWriting || message.empty()) return;
    // Resets the flag even when a value's text or an output throws; otherwise this thread would
    // log nothing more.
    struct Guard {
        Guard() { isWriting = true; }
        ~Guard() { isWriting = false; }
    } guard;

    std::string text(message);
    if (!arguments.empty() && message.find('{') != message.npos) {
        std::vector<std::string> values;
        std::string misplaced;
        for (size_t i = 0; i < arguments.size(); ++i) {
            const Argument& argument = arguments[i];
            // An exception without its own "{i}" becomes the message's exception if there is none
            // yet; further ones are added below the text. Its value is still pushed, so later
            // indices keep their place.
            if (argument.exception && message.find("{" + std::to_string(i) + "}") == message.npos) {
                if (!exception) exception = argument.exception;
                else {
                    misplaced += "Detected exception in incorrectly formatted log:\n" +
                                 Engine::Text::Of(*argument.exception) + "\n";
                }
            }
            values.push_back(argument.toText(argument.value));
        }
        // A pattern that cannot be filled is written as it stands, braces included.
        if (CanBeFilled(message, values.size())) {
            text = Engine::Text::Fill(message, std::vector<Engine::Text::Argument>(values.begin(), values.end()));
        }
        if (!misplaced.empty()) text += "\n" + misplaced;
    }
    const std::string stack = _usesStackTrace[static_cast<int>(level)] ? CallStack() : std::string();
    Dispatcher().AddLogMessage({this, level, std::move(text), exception, stack, Engine::DateTime::UtcNow()});
}

void Logger::WriteMessageToAppenders(const LogMessage& message) const {
    // Read anew here, so a message that a dispatcher kept goes to the outputs configured when it
    // is written.
    const uint32_t mask = Mask(message.Level);
    for (int bit = 0; bit < Config::MaxAppenders; ++bit) {
        if (!(mask >> bit & 1)) continue;
        const auto appender = Config::GetAppender(bit);
        if (!appender) continue;
        try {
            if (auto* full = dynamic_cast<AppenderBase*>(appender.get())) {
                full->WriteMessage(message.Level, _name, message.Message, message.Exception, message.LogStackTrace,
                                   message.TimeOccurred);
            } else appender->WriteMessage(message.Level, _name, message.Message, message.Exception);
        } catch (const std::exception&) {
            // The other outputs get it all the same.
        }
    }
}

Logger& LoggerFactory::ForName(const std::string& name) {
    static auto* lock = new std::mutex;
    static auto* loggers = new std::map<std::string, std::unique_ptr<Logger>>;
    const std::lock_guard guard(*lock);
    auto& logger = (*loggers)[name];
    // A new name starts as a null entry. The lock is held until it is filled, so two threads
    // cannot make two loggers for it.
    if (!logger) logger = std::make_unique<Logger>(name);
    return *logger;
}

}  // namespace Tarvo::Core::QLogger
