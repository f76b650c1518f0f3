#include "Framework/Core/Logging/Logger.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Core/Error.h"
#include "Framework/Core/Logging/DefaultFormatter.h"
#include "Framework/Core/Logging/EngineConsoleAppender.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;
using Engine::Log;

namespace {

class LoggerTest : public testing::Test {
  protected:
    LoggerTest() { Engine::Clock::Use(&_clock); }
    ~LoggerTest() override { Engine::Clock::Use(nullptr); }

    LogWatch log;

  private:
    Engine::SetClock _clock{Engine::DateTime({2024, 3, 1, 12}, Engine::DateTime::Kind::Utc).Ticks()};
};

}  // namespace

TEST_F(LoggerTest, WritesWarningsAndWorseEachToItsChannel) {
    Logger& logger = Logger::Factory::Create("A.B.C");
    logger.Info("not {0}", 1);
    logger.Warn("n={0}", 5);
    logger.Error("bad");
    logger.SetLevel(LogLevel::Debug);
    logger.Debug("now");
    ASSERT_EQ(log.lines.size(), 3u);
    EXPECT_EQ(log.lines[0].text, "[KG] [W] [2024-03-01 12:00:00] [A.B.C] n=5");
    EXPECT_EQ(log.lines[0].channel, Log::Channel::Warning);
    EXPECT_EQ(log.lines[1].channel, Log::Channel::Error);
    EXPECT_EQ(log.lines[2].text, "[KG] [D] [2024-03-01 12:00:00] [A.B.C] now");
    EXPECT_EQ(log.lines[2].channel, Log::Channel::Plain);
}

TEST_F(LoggerTest, AnExceptionIsWrittenApart) {
    Logger::Global().Error("Unable to initialize service {0}", "X", Engine::InvalidOperation("no"));
    ASSERT_EQ(log.lines.size(), 2u);
    EXPECT_TRUE(log.lines[0].text.ends_with("[Global] Unable to initialize service X"));
    EXPECT_EQ(log.lines[1].text, "Engine.InvalidOperation: no");
    EXPECT_EQ(log.lines[1].channel, Log::Channel::Exception);
}

TEST_F(LoggerTest, ABadTemplateNeverFailsItsCaller) {
    Logger::Global().Warn("{\"token\": {0}} {1}", "t");
    Logger::Global().Warn("{\"a\": {}}}");
    EXPECT_TRUE(log.Contains("{\"token\": t} {1}"));
    EXPECT_TRUE(log.Contains("{\"a\": {}}}"));
}

TEST_F(LoggerTest, LoggersFormATreeAlongTheirNames) {
    Logger& leaf = Logger::Factory::Create("Maker.Game.Wall");
    EXPECT_EQ(&Logger::Factory::Create("Maker.Game.Wall"), &leaf);
    EXPECT_EQ(leaf.Parent(), &Logger::Factory::Create("Maker.Game"));
    EXPECT_EQ(leaf.Parent()->Parent()->Parent(), &Logger::Global());
    EXPECT_EQ(leaf.FullCategoryName(), "Maker.Game.Wall");
    EXPECT_EQ(Logger::Of<DefaultFormatter>().FullCategoryName(), "ZazaVediv.Framework.DefaultFormatter");
    EXPECT_THROW(Logger::Factory::Create("Maker."), Engine::InvalidArgument);

    leaf.Parent()->SetLevel(LogLevel::Off);
    EXPECT_FALSE(leaf.IsLoggable(LogLevel::Fatal));
    leaf.SetLevel(LogLevel::Info);
    EXPECT_TRUE(leaf.IsLoggable(LogLevel::Info));
}

TEST_F(LoggerTest, OptionsShortenTheLine) {
    using namespace FormatOptions;
    const struct {
        int options;
        const char* line;
    } cases[] = {
        {Default, "[KG] [W] [2024-03-01 12:00:00] [Global] text"},
        {HideTime | HideCategoryNames, "[KG] [WARN] text (Engine.FormatError:why)"},
        {HideTime | HideLogLevel | PrintExceptionDetails, "[KG] [Global] text"},
    };
    for (const auto& each : cases) {
        log.lines.clear();
        Logger::Global().SetAppender(
            std::make_shared<EngineConsoleAppender>(std::make_unique<DefaultFormatter>(each.options)));
        Logger::Global().Warn("text", Engine::FormatError("why"));
        EXPECT_EQ(log.lines.at(0).text, each.line);
    }
}
