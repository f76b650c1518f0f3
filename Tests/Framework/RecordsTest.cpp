/*
 * Checks moments that follow the server's clock, JSON reading that logs or throws on bad input,
 * the masking of secrets in logged text, and text tests and encodings. The engine clock and the
 * online timestamp are set through static calls, so they outlast the object or call that set them.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Framework/Core/JsonExtensions.h"
#include "Framework/Core/KDateTime.h"
#include "Framework/Core/StringExtensions.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;
using Engine::DateTime;

TEST(Records, AMomentKnowsTheServersClock) {
    const DateTime noon({2024, 3, 1, 12}, DateTime::Kind::Utc);
    const Engine::SetClock clock(noon.Ticks());
    Engine::Clock::Use(&clock);
    const KDateTime now = KDateTime::UtcNow();
    EXPECT_EQ(Engine::ToJson(now), R"({"originalUtcValue":"2024-03-01T12:00:00Z"})");
    KDateTime read;
    EXPECT_EQ(JsonExtensions::FromJson(read, Engine::ToJson(now)).OriginalUtcValue(), noon);
    EXPECT_EQ(now.UtcValue(), noon);

    // The server is now an hour behind the engine clock. The moment was made before this call and
    // still shifts from 12:00 to 11:00, so the correction is applied on reading, not on creation.
    KDateTime::SetOnlineTimestamp(noon.UnixSeconds() - 3600);
    EXPECT_TRUE(KDateTime::IsOnline());
    EXPECT_EQ(now.UtcValue(), noon - Engine::TimeSpan::Hours(1));
    EXPECT_EQ(now.Subtract(now.Subtract(Engine::TimeSpan::Minutes(1))), Engine::TimeSpan::Minutes(1));
    EXPECT_THROW(KDateTime::SetOnlineTimestamp(INT64_MAX), Engine::InvalidArgument);
    // The engine holds a pointer to the local clock, so it must let go before that clock is
    // destroyed.
    Engine::Clock::Use(nullptr);
}

TEST(Records, UnreadableJsonIsLoggedAndAnswered) {
    const LogWatch log;
    KDateTime record;
    EXPECT_EQ(JsonExtensions::Deserialize<KDateTime>("{"), std::nullopt);
    EXPECT_TRUE(log.Contains("Unable to deserialize json string {"));
    EXPECT_FALSE(JsonExtensions::PopulateFromJson(record, "{"));
    EXPECT_TRUE(log.Contains("An exception occured during populating from JSON."));
    EXPECT_TRUE(JsonExtensions::PopulateFromJson(record, "{}"));
    try {
        JsonExtensions::FromJson(record, R"({"originalUtcValue":"yesterday"})");
        FAIL();
    } catch (const KGException& exception) {
        EXPECT_EQ(exception.ErrorCode(), KGCoreErrors::JsonParseError);
        EXPECT_THROW(std::rethrow_exception(exception.RootException()), Engine::FormatError);
    }
}

TEST(Records, SecretsStayOutOfTheLog) {
    // A masked value is replaced whole, be it string, number, array or object, and even in text
    // that isn't JSON. A null stays, as do secret words that are values and not keys.
    const struct {
        const char* json;
        const char* logged;
    } cases[] = {
        {R"({"id":"a\"b","authToken": "x\"y","token":null, "n":1} "tok")",
         R"({"id":"a\"b","authToken":"***","token":null, "n":1} "tok")"},
        {R"({"HashSecretCode" :{"a":["b","]"]},"tokens":["x","y"],"jwt":12})",
         R"({"HashSecretCode" :"***","tokens":"***","jwt":"***"})"},
        {R"({"payload":"{\"token\":\"x\"}","list":["{\"id\":1}","the token"]})",
         R"({"payload":"***","list":["{\"id\":1}","the token"]})"},
        {R"(<html>"token": half a)", R"(<html>"token":"***")"},
    };
    for (const auto& each : cases) EXPECT_EQ(WithoutSecrets(each.json), each.logged);
    const LogWatch log;
    JsonExtensions::Deserialize<KDateTime>(R"({"tokenString":"abc)");
    JsonExtensions::Deserialize<KDateTime>(R"({"tokenString":"abc" "def"})");
    // The two failed calls log four lines between them. Neither the unclosed string nor the one
    // followed by a stray string may show its value.
    EXPECT_EQ(log.lines.size(), 4u);
    EXPECT_FALSE(log.Contains("abc"));
}

TEST(Records, TextsAreTestedAndEncoded) {
    EXPECT_TRUE(StringExtensions::IsAlphaNumericWithUnderscore("a_1"));
    EXPECT_FALSE(StringExtensions::IsAlphaNumericWithUnderscore("a-1"));
    EXPECT_FALSE(StringExtensions::IsAlphaNumeric("a_1"));
    EXPECT_FALSE(StringExtensions::IsAlpha("a1"));
    EXPECT_FALSE(StringExtensions::IsAlpha(""));
    // The bytes FB FF 2E split into the six-bit values 62, 63, 60 and 46, which reach both special
    // digits, + and /.
    EXPECT_EQ(StringExtensions::ToBase64("\xfb\xff."), "+/8u");
    EXPECT_EQ(StringExtensions::ToBase64(""), "");
    EXPECT_EQ(StringExtensions::Base64ToUrl(StringExtensions::ToBase64("\xfb\xff\xfe.")), "-__-Lg");
}
