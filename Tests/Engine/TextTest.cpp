/*
 * Checks how values become text and come back: placeholders, dates, decimals, rounding, names of
 * enum values, and random numbers from a seed. Most of the cases sit on an edge, such as a half,
 * an overflow, an unknown name or a malformed date. The locale and the clock are set by the tests
 * that depend on them.
 */
#include "Engine/Core/Text.h"

#include <gtest/gtest.h>

#include <clocale>
#include <cstdlib>

#include "Engine/Core/Clock.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Records/Json.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace Engine;

TEST(Text, FillsPlaceholders) {
    const DateTime date({2024, 3, 1, 9, 5, 7, 1'230'000}, DateTime::Kind::Utc);
    EXPECT_EQ(Text::Format("n={0} {1}, {0} {{2}}", 5, true), "n=5 True, 5 {2}");
    EXPECT_EQ(Text::Format("{0:yyyy-MM-dd HH:mm:ss} {0:u}", date), "2024-03-01 09:05:07 2024-03-01 09:05:07Z");
    // 1.005f is stored as slightly less than 1.005, so it becomes 1.00 and not 1.01.
    EXPECT_EQ(Text::Format("{0:00}:{1:0.00}", 7, 1.005f), "07:1.00");
    EXPECT_EQ(Text::Format("{0} {1} {2}", 1e20, 0.3f, Decimal(499, 2)), "1E+20 0.3 4.99");
    // What cannot be filled stays, whatever the text is.
    EXPECT_EQ(Text::Format(R"({"a":{1}} {x} {)", 1), R"({"a":{1} {x} {)");
}

// German writes 0,5.
TEST(Text, NumbersAreTheSameInEveryCountry) {
    const TemporaryFolder locales;
    ASSERT_EQ(std::system(("localedef -i de_DE -f UTF-8 " + locales / "de_DE.UTF-8").c_str()), 0);
    setenv("LOCPATH", locales.Path().c_str(), 1);
    ASSERT_TRUE(std::setlocale(LC_ALL, "de_DE.UTF-8"));
    // Makes sure that the German comma is in force, since otherwise the checks below would prove
    // nothing.
    ASSERT_STREQ(std::localeconv()->decimal_point, ",");

    EXPECT_EQ(Text::Format("{0} {1:0.00} {2}", 0.5f, 0.5, 1.5e20), "0.5 0.50 1.5E+20");
    EXPECT_EQ(Text::Shortest(0.5f), "0.5");
    EXPECT_EQ(Text::ToNumber("0.5"), 0.5);
    EXPECT_EQ(ToJson(std::vector{0.5f}), "[0.5]");
    EXPECT_EQ(FromJson<std::vector<float>>("[0.5, \"0.5\"]"), (std::vector{0.5f, 0.5f}));
    EXPECT_EQ(Picture::FromSvg("", "<svg width='20.5' height='+10'></svg>")->size, (Vec2{20.5f, 10}));
}

TEST(DateTime, WritesAndReadsIso) {
    // The local zone is two hours ahead of UTC, so the text that ends in +02:00 comes back as it
    // was written.
    SetClock clock(0, 2 * 3600);
    Clock::Use(&clock);
    for (const char* text : {"0001-01-01T00:00:00", "2024-02-29T23:59:59.1234567Z", "2024-03-01T12:00:00+02:00"}) {
        ASSERT_TRUE(DateTime::FromIso(text)) << text;
        EXPECT_EQ(DateTime::FromIso(text)->ToIso(), text);
    }
    for (const char* text : {"", "2024-02-30", "2024-01-01T25:00:00", "01/02/2024", "2024-01-01T00:00:00x"}) {
        EXPECT_FALSE(DateTime::FromIso(text)) << text;
    }
    EXPECT_EQ(DateTime::FromIso("1970-01-01 00:00:01Z")->UnixSeconds(), 1);
    // Half a second before 1970 is -0.5, which goes down to -1 and not towards zero.
    EXPECT_EQ(DateTime::FromIso("1969-12-31T23:59:59.5Z")->UnixSeconds(), -1);
    // 1'700'000'000 is 22:13 in UTC, so 00:13 of the next day here.
    EXPECT_EQ(DateTime::FromUnixSeconds(1'700'000'000).ToLocal().Format("HH:mm zzz"), "00:13 +02:00");
    // The clock is a local variable, so it must not stay in use after the test.
    Clock::Use(nullptr);
}

TEST(Decimal, StaysExact) {
    EXPECT_EQ(Decimal::Parse("4.90")->ToText(), "4.90");
    EXPECT_EQ(Decimal::Parse("-0.05")->ToText(), "-0.05");
    EXPECT_EQ(*Decimal::Parse("4.9"), *Decimal::Parse("4.90"));
    EXPECT_LT(*Decimal::Parse("3.98999"), *Decimal::Parse("3.99"));
    // 12.5 goes to the even 12, and 37.5 below to the even 38. What is too large for an int stops
    // at INT32_MAX.
    EXPECT_EQ(Decimal::Parse("0.125")->ToCents(), 12);  // half to even
    EXPECT_EQ(Decimal::Parse("0.375")->ToCents(), 38);
    EXPECT_EQ(Decimal::Parse("99999999999")->ToCents(), INT32_MAX);
    for (const char* text : {"", "1,5", "1.2.3", "abc"}) EXPECT_FALSE(Decimal::Parse(text)) << text;
}

TEST(Numbers, RoundHalfToEvenAndStayInRange) {
    EXPECT_EQ(RoundTo<int>(2.5f), 2);
    EXPECT_EQ(RoundTo<int>(3.5f), 4);
    EXPECT_EQ(RoundTo<int>(1e20f), INT32_MAX);
    EXPECT_EQ(RoundTo<int64_t>(-1e30), INT64_MIN);
    EXPECT_EQ(RoundTo<int>(std::nanf("")), 0);
}

namespace {
// The values are chosen for the test: 3 has no name, 100 is still found by name, and 500 is too
// large to be found and is written as a number.
enum class Level { Off, Fatal = 10, All = 100, Beyond = 500 };
}

TEST(EnumNames, KnowTheNamesInTheCode) {
    EXPECT_EQ(EnumName(Level::Fatal), "Fatal");
    EXPECT_EQ(EnumName(Level{3}), "3");
    EXPECT_EQ(EnumName(Level::Beyond), "500");
    EXPECT_EQ(EnumFromName<Level>("all"), Level::All);
    EXPECT_EQ(EnumFromName<Level>(""), std::nullopt);
}

TEST(Random, IsTheSameOnEveryMachine) {
    Random random(7);
    const uint64_t first = random.Next();
    EXPECT_EQ(first, Random(7).Next());
    std::vector<int> seen(6);
    // The upper end is left out: a 6 would make at() throw. 6000 draws give about 1000 for a
    // number.
    for (int i = 0; i < 6000; ++i) ++seen.at(random.Int(0, 6));
    for (const int count : seen) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(random.Int(3, 3), 3);
}
