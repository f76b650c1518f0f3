// g++ 12 takes functions inside std::regex for uninitialised when it builds with the sanitisers.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"

#include "Packages/Logger/Config.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <map>
#include <mutex>
#include <regex>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Core::QLogger {

using namespace Engine;

namespace {

// State that all lists share, reached through All() and guarded by the lock. The map is sorted by
// name, so keys holds the order of registration: its first appenders.size() places are in use, and
// the number of a place is its bit in a mask. The lock has to be recursive also because Current
// and SetCurrent register the default output while they hold it.
struct Shared {
    std::recursive_mutex lock;  // a handler that is told of a change asks for the new state
    std::map<std::string, std::shared_ptr<IAppender>> appenders;
    std::array<std::string, Config::MaxAppenders> keys;  // by index
    std::shared_ptr<Config> current;
    std::string playerId;
    std::map<int, std::function<void()>> handlers;
    int lastHandler = 0;
};

Shared& All() {
    static auto* shared = new Shared;  // loggers live until the end of the program
    return *shared;
}

// Outputs are registered and named in rules through this one form, so " Console" and "console" are
// the same.
std::string KeyOf(std::string_view name) { return std::string(Text::Trim(Text::Lower(name))); }

void TellOfChange() {
    std::unique_lock lock(All().lock);
    // The handlers run from a copy, so one that adds or removes a handler does not disturb the
    // loop.
    const auto handlers = All().handlers;
    lock.unlock();
    try {
        for (const auto& [number, handler] : handlers) handler();
    } catch (const std::exception&) {
        // Whoever cannot follow a change keeps no other from logging.
    }
}

void RegisterDefaultAppender() { Config::RegisterAppender("console", std::make_shared<ConsoleAppender>()); }

LogLevel LevelOf(std::string_view name) {
    // In the order of LogLevel, as the index becomes the level: "warn" is found at 3, which is
    // Warn.
    static constexpr const char* kNames[] = {"Trace", "Debug", "Info", "Warn", "Error"};
    for (int level = 0; level < static_cast<int>(std::size(kNames)); ++level) {
        if (Text::EqualNoCase(name, kNames[level])) return static_cast<LogLevel>(level);
    }
    throw FormatError("\"" + std::string(name) + "\" is no level");
}

LogConfig::Names Trimmed(std::string_view list) {
    LogConfig::Names names;
    for (const std::string& name : Text::Split(list, ',')) names.emplace(Text::Trim(name));
    return names;
}

}  // namespace

LogConfig::LogConfig(bool enable, LogLevel level, const std::string& pattern, const Names& appenders, Names playerIds,
                     bool safeMode)
    : Enable(enable), Level(level), PlayerIds(std::move(playerIds)) {
    try {
        // The pattern is compiled once and kept in the function. It may match anywhere in the
        // name: "Shop" also takes "WorkShop".
        IsMeant = [regex = std::regex(pattern)](const std::string& logger) { return std::regex_search(logger, regex); };
        for (const std::string& appender : appenders) Appenders.insert(KeyOf(appender));
    } catch (const std::regex_error& error) {
        if (!safeMode) throw;
        Enable = false;
        Level = LogLevel::Trace;
        IsMeant = [](const std::string&) { return false; };
        PlayerIds.clear();
        Log::Error(Text::Format("Error while creating LogConfig instance: {0} Default empty log config was created.",
                                error.what()));
    }
}

std::vector<Config::Rule> Config::LogConfigs() const {
    const std::lock_guard lock(All().lock);
    return _rules;
}

bool Config::AddLogConfig(const Rule& rule) {
    {
        const std::lock_guard lock(All().lock);
        // Rules are compared by pointer, so two with equal content can both be in the list.
        if (!rule || std::ranges::find(_rules, rule) != _rules.end()) return false;
        _rules.push_back(rule);
    }
    TellOfChange();
    return true;
}

bool Config::RemoveLogConfig(const Rule& rule) {
    {
        const std::lock_guard lock(All().lock);
        if (!rule || std::erase(_rules, rule) == 0) return false;
    }
    TellOfChange();
    return true;
}

// Each rule that applies sets or clears the bits of its outputs, so the order of the rules
// decides. With console at index 0 and file at 1, "enable Info console,file" and then "disable
// Info file" give 3 and then 1 for Info. For Warn the second rule is passed over and 3 stays. An
// empty name gets no output.
uint32_t Config::GetAppenders(const std::string& name, LogLevel level) const {
    if (name.empty()) return 0;
    const std::lock_guard lock(All().lock);
    uint32_t mask = 0;
    for (const Rule& rule : _rules) {
        const std::string& player = All().playerId;
        // A rule for certain players applies to nobody while no player is set.
        if (!rule->PlayerIds.empty() && (player.empty() || !rule->PlayerIds.contains(player))) continue;
        if (rule->Enable ? level < rule->Level : level > rule->Level) continue;
        if (!rule->IsMeant(name)) continue;
        for (size_t i = 0; i < All().appenders.size(); ++i) {
            if (!rule->Appenders.contains(All().keys[i])) continue;
            const uint32_t bit = uint32_t{1} << i;
            mask = rule->Enable ? mask | bit : mask & ~bit;
        }
    }
    return mask;
}

// As each line brings its own separator, a pattern with | in it can be written as
// ";enable;Info;a|b;console". Lines with fewer than four fields are skipped, but a pattern that
// std::regex rejects makes the whole load fail. A first field other than "enable", in any case,
// makes a disabling rule. The new list is not in use until it is given to SetCurrent.
LoadConfigResult Config::Load(std::span<const std::string> lines) {
    std::vector<Rule> rules;
    try {
        for (const std::string& line : lines) {
            if (line.size() < 2) continue;
            const auto fields = Text::Split(std::string_view(line).substr(1), line[0]);
            if (fields.size() < 4) continue;
            rules.push_back(std::make_shared<LogConfig>(Text::Lower(fields[0]) == "enable", LevelOf(fields[1]),
                                                        fields[2], Trimmed(fields[3]),
                                                        fields.size() > 4 ? Trimmed(fields[4]) : LogConfig::Names()));
        }
    } catch (const std::exception&) {
        return {nullptr, QLoggerLoadError::InvalidFormat};
    }
    return {std::make_shared<Config>(std::move(rules))};
}

LoadConfigResult Config::LoadFromFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) return {nullptr, QLoggerLoadError::NotFound};
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) lines.push_back(line);
    // Reaching the end of the file sets other flags; bad means that reading itself failed.
    if (file.bad()) return {nullptr, QLoggerLoadError::Unknown};
    return Load(lines);
}

std::shared_ptr<Config> Config::Current() {
    const std::lock_guard lock(All().lock);
    if (!All().current) {
        // Set before the output is registered, because that calls the handlers: one that asks for
        // Current() gets this list and does not build another.
        All().current = std::make_shared<Config>(
            std::vector<Rule>{std::make_shared<LogConfig>(true, LogLevel::Info, ".*", LogConfig::Names{"console"})});
        RegisterDefaultAppender();
    }
    return All().current;
}

void Config::SetCurrent(std::shared_ptr<Config> config) {
    {
        const std::lock_guard lock(All().lock);
        All().current = std::move(config);
        if (All().appenders.empty()) RegisterDefaultAppender();
    }
    TellOfChange();
}

std::string Config::PlayerId() {
    const std::lock_guard lock(All().lock);
    return All().playerId;
}

void Config::SetPlayerId(std::string id) {
    {
        const std::lock_guard lock(All().lock);
        All().playerId = std::move(id);
    }
    TellOfChange();
}

bool Config::RegisterAppender(const std::string& key, std::shared_ptr<IAppender> appender) {
    if (!appender) return false;
    {
        const std::lock_guard lock(All().lock);
        auto& appenders = All().appenders;
        if (appenders.size() == MaxAppenders) return false;
        const auto [place, isNew] = appenders.insert_or_assign(KeyOf(key), std::move(appender));
        // The name keeps its index, so masks that were worked out before still fit, and no handler
        // is told.
        if (!isNew) return true;  // in the old one's place
        All().keys[appenders.size() - 1] = place->first;
    }
    TellOfChange();
    return true;
}

std::shared_ptr<IAppender> Config::GetAppender(int index) {
    if (index < 0 || index >= MaxAppenders) return nullptr;
    const std::lock_guard lock(All().lock);
    const auto appender = All().appenders.find(All().keys[index]);
    // The shared pointer keeps the output alive for the caller, even if it is replaced or cleared
    // meanwhile.
    return appender == All().appenders.end() ? nullptr : appender->second;
}

void Config::ClearAppenders() {
    const std::lock_guard lock(All().lock);
    All().appenders.clear();
    // Emptied together with the map, so that the next output starts at index 0 again.
    All().keys = {};
}

int Config::OnConfigChanged(std::function<void()> handler) {
    const std::lock_guard lock(All().lock);
    // Numbers count up from 1 and are not given again, so the number of a handler that has left
    // cannot remove a later one.
    All().handlers.emplace(++All().lastHandler, std::move(handler));
    return All().lastHandler;
}

void Config::LeaveConfigChanged(int number) {
    const std::lock_guard lock(All().lock);
    All().handlers.erase(number);
}

}  // namespace Tarvo::Core::QLogger
