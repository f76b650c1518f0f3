/*
 * Pins down how Json reads and writes by comparing exact texts. Reading is lenient: many malformed
 * texts give a value or null, while certain bad numbers and escapes throw FormatError. Writing is
 * checked from plain numbers up to enums, optionals and types that have a ToString.
 */
#include "Packages/Json/Json.h"

#include <gtest/gtest.h>

#include <limits>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Decimal.h"
#include "Engine/Core/Error.h"

using Tarvo::Core::JsonUtil::Json;

TEST(JsonTest, ReadsWhatOthersRefuse) {
    const std::string deep(100'000, '[');
    // Each text is read, written again and compared. An unreadable word spoils a whole array but
    // just its own member in an object. A repeated key keeps its first place and takes the last
    // value, so a:1, b:2, a:3 becomes a:3, b:2.
    const struct {
        std::string_view text;
        const char* value;
    } cases[] = {
        {R"({"a":1 "b":2.0,,})", R"({"a":1,"b":2})"},
        {R"({"a":1,"b":2,"a":3} and more)", R"({"a":3,"b":2})"},
        {"[1 2,,3,]", "[1,2,3]"},
        {"[007, -0, 1e5, 1.5, true, null]", "[7,0,100000,1.5,true,null]"},
        {R"([{"a" 1}, 2])", "[null,1,null,2]"},
        {"[[1,2", "null"},
        {"{a:1}", "null"},
        {"[1,abc]", "null"},
        {"[1:2]", "null"},
        {R"({"a":abc,"b":1})", R"({"a":null,"b":1})"},
        {"\xEF\xBB\xBF{}", "null"},
        {" \n", "null"},
        {"\"no end\\", "null"},
        {R"("\q\/\t\u00e9\ud83d\ude00")", R"("/\t\u00e9\ud83d\ude00")"},
        {R"("\é\😀é")", R"("\u00e9")"},
        {R"("\ud83d!")", R"("\ufffd!")"},  // half a character
        {deep, "null"},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(Json::Serialize(Json::Deserialize(each.text)), each.value) << each.text.substr(0, 80);
    }
    // The written form 100000 hides the kind: an exponent makes a float even of a whole number.
    EXPECT_TRUE(Json::Deserialize("1e5").is_number_float());
    EXPECT_EQ(Json::Deserialize("-1e999"), -std::numeric_limits<double>::infinity());
    // Overflow depends on the kind: -1e999 above becomes infinity, but 9223372036854775808, one
    // more than a signed 64-bit integer holds, throws.
    for (const char* text :
         {"12abc", "-", "1.2.3", "0x10", "-Infinity", "9223372036854775808", R"("\u12g4")", R"("\u1)"}) {
        EXPECT_THROW(Json::Deserialize(text), Engine::FormatError) << text;
    }
}

TEST(JsonTest, WritesOneTextForOneValue) {
    const struct {
        Json::Value value;
        const char* text;
    } cases[] = {
        {1.0, "1"},
        {0.1 + 0.2, "0.3"},
        {1e20, "1E+20"},
        {0.00001, "1E-05"},
        {std::nan(""), "NaN"},
        {"/\x01", R"("/\u0001")"},
        {"\x7f", R"("\u007f")"},
        {Json::Value::object(), "{}"},
    };
    // The sum 0.1 + 0.2 is 0.30000000000000004 as a double; the expected 0.3 shows that fewer
    // digits are written than would restore it exactly.
    for (const auto& each : cases) EXPECT_EQ(Json::Serialize(each.value), each.text);
    enum class Mood { Calm, Cross };
    EXPECT_EQ(Json::Serialize(std::map<int, std::vector<Mood>>{{1, {Mood::Cross}}}), R"({"1":["Cross"]})");
    EXPECT_EQ(Json::Serialize('x') + Json::Serialize(0.1f), R"("x"0.1)");
    struct Named {
        std::string ToString() const { return "n"; }
    };
    EXPECT_EQ(Json::Serialize(std::vector{std::optional<Named>(Named()), {}}), R"(["n",null])");
    // 150 with two decimal places is 1.50, and the closing zero is dropped.
    EXPECT_EQ(Json::Serialize(Engine::Decimal(150, 2)) + Json::Serialize(Engine::DateTime()),
              R"(1.5"01/01/0001 00:00:00")");
    const Json::Value nested = Json::Deserialize(R"({"a":[{"b":1}]})");
    EXPECT_EQ(Json::SerializeHumanReadable(nested), "{\n\t\"a\" : [{\n\t\t\"b\" : 1\n\t}]\n}");
    EXPECT_EQ(Json::SerializeHumanReadable(Json::Value::object()), "{\n\n}");
}
