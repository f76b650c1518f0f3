#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "Packages/Logger/Appenders.h"

namespace Tarvo::Core::QLogger {

// One rule: loggers whose names match the pattern write to these outputs, or do not. An enabling rule applies from its
// level up, a disabling one from its level down.
class LogConfig {
  public:
    using Names = std::set<std::string>;

    // A pattern that makes no sense throws; in safe mode it makes a rule that never counts.
    LogConfig(bool enable, LogLevel level, const std::string& pattern, const Names& appenders, Names playerIds = {},
              bool safeMode = false);

    bool Enable;
    LogLevel Level;
    std::function<bool(const std::string& logger)> IsMeant;
    Names Appenders;  // in lower case
    Names PlayerIds;  // nobody named means everybody
};

enum class QLoggerLoadError { None = 1, Unknown = -1, NotFound = -2, InvalidFormat = -3 };

class Config;
struct LoadConfigResult {
    std::shared_ptr<class Config> Config;
    QLoggerLoadError Error = QLoggerLoadError::None;
    bool IsSuccessful() const { return Error == QLoggerLoadError::None; }
};

// An ordered list of rules, of which a later one overrides an earlier one, and what all such lists share: the outputs,
// the player and the list in use. Every call is safe from any thread.
class Config {
  public:
    using Rule = std::shared_ptr<const LogConfig>;
    static constexpr int MaxAppenders = 31;

    explicit Config(std::vector<Rule> rules) : _rules(std::move(rules)) {}

    std::vector<Rule> LogConfigs() const;
    bool AddLogConfig(const Rule& rule);
    bool RemoveLogConfig(const Rule& rule);
    // One bit for each output, by its index.
    uint32_t GetAppenders(const std::string& name, LogLevel level) const;

    // Lines such as "|enable|Info|.*|console" with an optional list of players behind; the first sign separates.
    static LoadConfigResult Load(std::span<const std::string> lines);
    static LoadConfigResult LoadFromFile(const std::string& path);

    // Without another one, "Info" and above go to the standard output.
    static std::shared_ptr<Config> Current();
    static void SetCurrent(std::shared_ptr<Config> config);
    static std::string PlayerId();
    static void SetPlayerId(std::string id);

    static bool RegisterAppender(const std::string& key, std::shared_ptr<IAppender> appender);
    static std::shared_ptr<IAppender> GetAppender(int index);
    static void ClearAppenders();

    // Called after each change, until the number that comes back is given to the second.
    static int OnConfigChanged(std::function<void()> handler);
    static void LeaveConfigChanged(int number);

  private:
    std::vector<Rule> _rules;
};

}  // namespace Tarvo::Core::QLogger
