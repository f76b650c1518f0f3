/*
 * Checks the logger from its rules to its outputs, with an appender that keeps its lines in
 * memory. A message passes the current Config's rules, is filled in, and then reaches the
 * registered appender. Appenders, rules and the player's id are static state of Config, so the
 * fixture clears the appenders and sets its own rule before each of its tests. The last parts
 * cover PrintUtil, LogSampler and the preconditions, whose failures are logged as well.
 */
#include <gmock/gmock.h>

#include <map>

#include "Packages/ErrorHandling/Preconditions.h"
#include "Packages/Logger/LogSampler.h"
#include "Packages/Logger/Logger.h"

using namespace Tarvo::Core::QLogger;
using Tarvo::Core::ErrorHandling::MultiPreconditions;
using Tarvo::Core::ErrorHandling::Preconditions;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Keeps each line as "name: message", with the exception's text in angle brackets if there is one.
// The using declaration keeps the base's other overloads visible, which the override would hide.
struct Kept : AppenderBase {
    using AppenderBase::WriteMessage;
    void WriteMessage(LogLevel, const std::string& name, const std::string& message, const std::exception* exception,
                      const std::string& stackTrace, const Engine::DateTime&) override {
        lines.push_back(name + ": " + message + (exception ? std::string(" <") + exception->what() + ">" : ""));
        stack = stackTrace;
        // Logs while a message is being written, to show whether the logger calls its output again
        // from within.
        if (echo) echo->Error("from within");
    }
    bool UsesStackTrace() const override { return true; }
    // Stack traces are wanted for errors alone, so after an Info the stack stays empty.
    bool UsesStackTraceForLevel(LogLevel level) const override { return level == LogLevel::Error; }

    std::vector<std::string> lines;
    std::string stack;
    // Not owned; it is null unless a test wants the echo.
    Logger* echo = nullptr;
};

std::shared_ptr<Config> Rules(std::vector<std::string> lines) {
    const auto loaded = Config::Load(lines);
    EXPECT_TRUE(loaded.IsSuccessful());
    return loaded.Config;
}

class PackageLoggerTest : public testing::Test {
  protected:
    // The member kept is declared further down but is initialised before this body runs. It is
    // registered as "Kept " and the rule says "kept": names match without regard to case and outer
    // blanks.
    PackageLoggerTest() {
        Config::ClearAppenders();
        Config::RegisterAppender("Kept ", kept);
        Config::SetCurrent(Rules({"|enable|Trace|.*|kept"}));
    }
    const std::shared_ptr<Kept> kept = std::make_shared<Kept>();
    Logger& logger = LoggerFactory::ForName("Shop");
};

}  // namespace

TEST_F(PackageLoggerTest, RulesDecideWhoIsHeardWhere) {
    // Gives one sign per level from Trace to Error, so "--+++" means Info and above.
    const auto heard = [](const char* name) {
        std::string levels;
        for (const LogLevel level :
             {LogLevel::Trace, LogLevel::Debug, LogLevel::Info, LogLevel::Warn, LogLevel::Error}) {
            levels += LoggerFactory::ForName(name).IsEnabled(level) ? '+' : '-';
        }
        return levels;
    };
    // Disabling Debug silences Trace too, for names that the pattern Net matches. The last three
    // lines are too short to be rules and are passed over without failing the load.
    Config::SetCurrent(Rules({"|enable|Trace|.*|kept", "|disable|Debug|Net|kept", "", "x", "|a|b|c"}));
    EXPECT_EQ(heard("NetClient"), "--+++");
    EXPECT_EQ(heard("Store"), "+++++");
    // The first character of a rule is its separator. The fifth field limits the rule to players
    // p1 and p2, so nobody is heard until SetPlayerId names one of them.
    Config::SetCurrent(Rules({";ENABLE;info;.*; KEPT ;p1, p2,"}));
    EXPECT_EQ(heard("Store"), "-----");
    Config::SetPlayerId("p2");
    EXPECT_EQ(heard("Store"), "--+++");

    // A complete rule with an unknown level or a broken pattern, here an unclosed group, does fail
    // the load, unlike the short lines above.
    for (const char* bad : {"|enable|Loud|.*|kept", "|enable|Info|(|kept"}) {
        EXPECT_EQ(Config::Load(std::vector<std::string>{bad}).Error, QLoggerLoadError::InvalidFormat);
    }
    EXPECT_EQ(Config::LoadFromFile("/nowhere").Error, QLoggerLoadError::NotFound);
}

TEST_F(PackageLoggerTest, OutputsHaveAnEnd) {
    EXPECT_TRUE(Config::RegisterAppender("KEPT", kept));  // in the old one's place
    int taken = 0;
    while (Config::RegisterAppender("more" + std::to_string(taken), kept)) ++taken;
    // One place is already held by the fixture's appender; registering it again as "KEPT" took no
    // second one.
    EXPECT_EQ(taken, Config::MaxAppenders - 1);
    EXPECT_EQ(Config::GetAppender(31), nullptr);
    EXPECT_EQ(Config::GetAppender(-1), nullptr);
}

TEST_F(PackageLoggerTest, MessagesAreFilledOnlyWhenTheyAreWritten) {
    const std::runtime_error first("first"), second("second");
    int asked = 0;
    // Counts its calls, which shows whether an argument was evaluated at all.
    const auto dump = [&] { return std::to_string(++asked); };

    logger.Info("Count {0}", 5);
    logger.Info("Items {0}", std::vector{1, 2});
    logger.Warn("Failed", first);
    // Behind another argument the exception reaches the appender, hence <first>. As the sole
    // argument, in the call before, it does not.
    logger.Warn("Failed {0}", 1, first);
    // The exception in front belongs to the message; the second one is written into the text.
    logger.Error(first, "Oops {0}", 1, second);
    // With too few arguments the format is left entirely unfilled, {0} included.
    logger.Info("{0} and {1}", 1);
    logger.Debug("Dump {0}", dump);
    // An empty message writes no line: eight calls give seven lines.
    logger.Info("");
    EXPECT_THAT(kept->lines,
                ElementsAre("Shop: Count 5", "Shop: Items [ { 1 } { 2 } ]", "Shop: Failed", "Shop: Failed 1 <first>",
                            "Shop: Oops 1\nDetected exception in incorrectly formatted log:\n"
                            "std.runtime_error: second\n <first>",
                            "Shop: {0} and {1}", "Shop: Dump 1"));
    Config::SetCurrent(Rules({"|enable|Info|.*|kept"}));
    logger.Debug("Dump {0}", dump);
    // Still 1: with Debug switched off, dump was not called for a second text.
    EXPECT_EQ(asked, 1);
}

TEST_F(PackageLoggerTest, AnOutputThatLogsIsNotAskedAgain) {
    kept->echo = &logger;
    logger.Info("once");
    // The message from within is dropped; passing it on would make the appender call itself
    // without end.
    EXPECT_THAT(kept->lines, ElementsAre("Shop: once"));
    EXPECT_EQ(kept->stack, "");
    logger.Error("with its place");
    EXPECT_NE(kept->stack, "");
}

TEST(PrintUtil, WritesAnything) {
    using Map = std::map<std::string, std::vector<int>>;
    // An empty list has one blank between its brackets, an empty map two.
    EXPECT_EQ(PrintUtil::ConvertToString(Map{{"a", {}}, {"b", {2}}}), "[ { a=[ ] }, { b=[ { 2 } ] } ]");
    EXPECT_EQ(PrintUtil::ConvertToString(Map()), "[  ]");
    EXPECT_EQ(PrintUtil::ConvertToString(std::map<int, float>{{1, 0.1f}}), "[ { 1=0.1 } ]");
    EXPECT_EQ(PrintUtil::ConvertToString('x') + PrintUtil::ConvertToString(LogLevel::Warn), "xWarn");
    EXPECT_EQ(PrintUtil::ConvertToString(std::string("text")), "text");
    EXPECT_EQ(PrintUtil::ConvertToString(std::optional<int>()), "(null)");
    EXPECT_EQ(PrintUtil::ConvertToString(static_cast<const char*>(nullptr)), "(null)");
    struct Careless {
        std::string ToString() const { throw std::runtime_error("no"); }
    };
    // An exception from ToString is caught and replaced by a fixed text, so printing a value does
    // not throw it on.
    EXPECT_EQ(PrintUtil::ConvertToString(Careless()), "(exceptionThrown)");
}

TEST(LogSampler, APlayerKeepsHisAnswer) {
    LogSampler sampler(0.5, true);
    // Before any player is known the answer is no. Later an empty id gets the answer of the player
    // asked about last.
    EXPECT_FALSE(sampler.IsSampled({}));
    int sampled = 0;
    for (int player = 0; player < 400; ++player) {
        const std::string id = std::to_string(player);
        const bool isSampled = sampler.IsSampled(id);
        EXPECT_EQ(sampler.IsSampled(id), isSampled);
        EXPECT_EQ(sampler.IsSampled({}), isSampled);
        sampled += isSampled;
    }
    // About 200 of 400 are expected at a rate of 0.5; the wide bounds leave room for an uneven
    // spread.
    EXPECT_GT(sampled, 100);
    EXPECT_LT(sampled, 300);
}

TEST_F(PackageLoggerTest, FailedChecksAreToldAndCollected) {
    std::vector<std::string> told;
    // The callback refers to the local list told, so it has to be disabled before this test
    // returns.
    Preconditions::EnablePreconditionFailCallback([&](const std::string& failure) { told.push_back(failure); });
    EXPECT_TRUE(Preconditions::True(true, "never {0}", 1));
    EXPECT_EQ(Preconditions::True(false).ErrorMessage, "Precondition Failed! Statement is not true. ");
    EXPECT_EQ(Preconditions::NotNull(nullptr, "id {0}", 7).ErrorMessage,
              "Precondition Failed! Object is null when it's supposed to be not null. id 7");
    // Three checks ran, but the one that held is neither told nor logged.
    EXPECT_EQ(told.size(), 2u);
    EXPECT_EQ(kept->lines.size(), 2u);

    MultiPreconditions checks;
    EXPECT_TRUE(checks.AsPreconditionsResult());
    // The first message is longer than the limit and is cut, so its ";\n" stands exactly at
    // MaxErrorMessageLength. Of the 21 failures 16 are kept, and the other 5 are merely counted.
    for (int i = 0; i < 21; ++i) checks.Check(Preconditions::NotNullOrEmpty("", std::string(i == 0 ? 9000 : 1, 'x')));
    EXPECT_FALSE(checks.IsSuccessful());
    EXPECT_EQ(checks.ErrorMessage().find(";\n"), MultiPreconditions::MaxErrorMessageLength);
    EXPECT_TRUE(checks.ErrorMessage().ends_with(" x\n5 additional error messages not included"));
    Preconditions::DisablePreconditionFailCallback();
}
